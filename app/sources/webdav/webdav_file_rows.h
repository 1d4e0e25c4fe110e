#pragma once

#include "app/sources/webdav/webdav_directory_cache.h"

#include <QAbstractListModel>
#include <QQmlEngine>

/// The files of a folder, or those among them whose names hold what the person looks for.
class WebDavFileRows : public QAbstractListModel {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Owned by the page that shows the folder")
    Q_PROPERTY(int count READ count NOTIFY countChanged)

public:
    enum Role { NameRole = Qt::UserRole, DetailRole, KindRole };

    void show(WebDavFolder folder) { update(std::move(folder), {}); }
    void setFilter(const QString& text) { update(folder_, text); }

    const DavEntry& at(int row) const { return (*folder_)[shown_[size_t(row)]]; }
    int count() const { return int(shown_.size()); }
    /// The folder that holds this path, or is it; -1 when it lies elsewhere.
    int rowTowards(const QString& path) const;
    int rowCount(const QModelIndex& parent = {}) const override { return parent.isValid() ? 0 : count(); }
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

signals:
    void countChanged();

private:
    /// Changes only the rows between those that stay: a folder that is read anew does not jump.
    void update(WebDavFolder folder, const QString& filter);

    WebDavFolder folder_ = std::make_shared<std::vector<DavEntry>>();
    std::vector<size_t> shown_;
};
