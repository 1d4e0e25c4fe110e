/*
 * Presents a folder as list rows, filtered by name. The rows are indices into the shared listing,
 * so both have to change together. update() compares old and new rows from both ends and reports
 * only the middle as removed or inserted.
 */
#include "app/sources/webdav/webdav_file_rows.h"

#include "app/sources/webdav/webdav_files.h"

void WebDavFileRows::update(WebDavFolder folder, const QString& filter) {
    std::vector<size_t> shown;
    for (size_t index = 0; index < folder->size(); ++index)
        if (filter.isEmpty() || (*folder)[index].name.contains(filter, Qt::CaseInsensitive))
            shown.push_back(index);

    const auto isSame = [this, &folder](size_t before, size_t now) {
        return (*folder_)[before].path == (*folder)[now].path;
    };
    // From a, b, c, d to a, c, d the heads differ at row 1 and the tails share c and d: one row is
    // gone and none is added.
    const auto [head, newHead] = std::ranges::mismatch(shown_, shown, isSame);
    const auto first = int(head - shown_.begin());
    const auto [tail, newTail] = std::mismatch(shown_.rbegin(), std::reverse_iterator(head), shown.rbegin(),
                                               std::reverse_iterator(newHead), isSame);
    const auto gone = int(tail.base() - head);
    const auto added = int(newTail.base() - newHead);
    if (gone > 0) {
        beginRemoveRows({}, first, first + gone - 1);
        // Erased while folder_ is still the old listing, which these indices belong to.
        shown_.erase(head, tail.base());
        endRemoveRows();
    }
    if (added > 0)
        beginInsertRows({}, first, first + added - 1);
    folder_ = std::move(folder);
    shown_ = std::move(shown);
    if (added > 0)
        endInsertRows();
    // Rows that stay were matched by path alone; their size or time may be new.
    if (count() > 0)
        emit dataChanged(index(0), index(count() - 1));
    emit countChanged();
}

int WebDavFileRows::rowTowards(const QString& path) const {
    const auto found = std::ranges::find_if(shown_, [this, &path](size_t index) {
        const DavEntry& entry = (*folder_)[index];
        // The added slashes keep "/film" from matching "/films/x", while a folder still matches
        // its own path.
        return entry.isFolder && (path + '/').startsWith(entry.path + '/');
    });
    return found == shown_.end() ? -1 : int(found - shown_.begin());
}

QVariant WebDavFileRows::data(const QModelIndex& index, int role) const {
    const DavEntry& entry = at(index.row());
    switch (role) {
    case NameRole:
        return entry.name;
    case DetailRole:
        return describeFile(entry);
    case KindRole:
        return memberText(fileKindOf(entry));
    }
    return {};
}

QHash<int, QByteArray> WebDavFileRows::roleNames() const {
    return {{NameRole, "name"}, {DetailRole, "detail"}, {KindRole, "kind"}};
}
