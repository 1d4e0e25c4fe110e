/*
 * Turns the flat item list of a share into the rows of a tree. show builds a map of folders keyed
 * by path, toggle changes the set of open paths, and both end in update, which flattens the map
 * anew and reports the difference to the view.
 */
#include "app/sources/quark_browser/share_tree.h"

#include "app/sources/quark/drive_entries.h"
#include "app/sources/quark/share_links.h"

// Finds a folder, or makes it after those above it. For "a/b" in a fresh tree the slash is at 1,
// so "a" is made under the top first, then "a/b" is listed in "a".
ShareTree::Folder& ShareTree::folderAt(const QString& path) {
    if (const auto known = folders_.find(path); known != folders_.end())
        return *known;
    const qsizetype slash = path.lastIndexOf('/');
    if (!path.isEmpty())
        folderAt(slash < 0 ? QString() : path.left(slash)).folders.append(path);
    // An insert can move what a QHash holds, so a returned reference is good only until the next
    // folderAt that adds a folder.
    return *folders_.insert(path, {.name = path.mid(slash + 1), .path = path});
}

void ShareTree::show(const std::vector<Json>& items) {
    folders_.clear();
    open_.clear();
    // The top must exist even for an empty share, as update dereferences it unchecked.
    folderAt({});
    for (size_t index = 0; index < items.size(); ++index) {
        const Json& item = items[index];
        const QString name = quarkFileName(item).isEmpty() ? QStringLiteral("未命名") : quarkFileName(item);
        const QString above = normalizeDriveRelativePath(textAt(item, "folder_path"));
        if (isFolderEntry(item)) {
            // A slash in a name makes no further folder.
            QString step = name;
            step.replace('/', QStringLiteral("／"));
            folderAt(above.isEmpty() ? step : above + '/' + step);
        } else {
            folderAt(above).files.push_back({.name = name, .item = int(index)});
        }
    }
    update();
}

// Folders come before files. A closed folder hides its inner ones without closing them, so they
// are open again when it is.
void ShareTree::addRows(std::vector<Row>& rows, const Folder& folder, int depth) const {
    for (const QString& path : folder.folders) {
        const Folder& inner = *folders_.constFind(path);
        rows.push_back({.name = inner.name,
                        .path = path,
                        .depth = depth,
                        .isFolder = true,
                        .count = inner.folders.size() + qsizetype(inner.files.size())});
        if (open_.contains(path))
            addRows(rows, inner, depth + 1);
    }
    for (Row file : folder.files) {
        file.depth = depth;
        rows.push_back(std::move(file));
    }
}

void ShareTree::toggle(const QString& path) {
    if (!open_.remove(path))
        open_.insert(path);
    update();
}

/// Only the rows that come or go change, so that the others stay where they are on screen.
void ShareTree::update() {
    std::vector<Row> rows;
    addRows(rows, *folders_.constFind(QString()), 0);
    // Equal rows at both ends are kept. Opening A in A, B, C to show X gives start 1 and same 2:
    // nothing is removed and row 1 is inserted.
    const auto differing = std::ranges::mismatch(rows_, rows);
    const auto start = int(differing.in1 - rows_.begin());
    int same = 0;
    // The limit keeps the equal tail from overlapping the equal head.
    while (same < std::min(int(rows_.size()), int(rows.size())) - start &&
           rows_[rows_.size() - 1 - size_t(same)] == rows[rows.size() - 1 - size_t(same)])
        ++same;
    if (const int end = int(rows_.size()) - same; end > start) {
        beginRemoveRows({}, start, end - 1);
        rows_.erase(rows_.begin() + start, rows_.begin() + end);
        endRemoveRows();
    }
    if (const int end = int(rows.size()) - same; end > start) {
        beginInsertRows({}, start, end - 1);
        rows_ = std::move(rows);
        endInsertRows();
    }
    // Whether a folder is open is no part of Row, so the comparison above cannot see it change.
    if (!rows_.empty())
        emit dataChanged(index(0), index(int(rows_.size()) - 1), {IsOpenRole});
}

QVariant ShareTree::data(const QModelIndex& index, int role) const {
    const Row& row = rows_[size_t(index.row())];
    switch (role) {
    case NameRole:
        return row.name;
    case PathRole:
        return row.path;
    case DepthRole:
        return row.depth;
    case IsFolderRole:
        return row.isFolder;
    case CountRole:
        return row.count;
    case ItemRole:
        return row.item;
    case IsOpenRole:
        return open_.contains(row.path);
    default:
        return {};
    }
}

QHash<int, QByteArray> ShareTree::roleNames() const {
    return {{NameRole, "name"},   {PathRole, "path"}, {DepthRole, "depth"},  {IsFolderRole, "isFolder"},
            {CountRole, "count"}, {ItemRole, "item"}, {IsOpenRole, "isOpen"}};
}
