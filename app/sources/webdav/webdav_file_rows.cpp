#include "app/sources/webdav/webdav_file_rows.h"

#include "app/sources/webdav/webdav_files.h"

void WebDavFileRows::show(WebDavFolder folder) {
    folder_ = std::move(folder);
    setFilter({});
}

void WebDavFileRows::setFilter(const QString& text) {
    beginResetModel();
    shown_.clear();
    for (size_t index = 0; index < folder_->size(); ++index)
        if (text.isEmpty() || (*folder_)[index].name.contains(text, Qt::CaseInsensitive))
            shown_.push_back(index);
    endResetModel();
    emit countChanged();
}

int WebDavFileRows::rowTowards(const QString& path) const {
    const auto found = std::ranges::find_if(shown_, [this, &path](size_t index) {
        const DavEntry& entry = (*folder_)[index];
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
