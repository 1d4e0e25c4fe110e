#pragma once

#include "platform/text/json.h"

#include <QAbstractListModel>
#include <QQmlEngine>
#include <QSet>

#include <vector>

/// What a share holds, as rows of a tree whose folders open and close.
class ShareTree : public QAbstractListModel {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Given by a page")

public:
    struct Row {
        QString name;
        /// Of a folder, from the share's top: it tells them apart.
        QString path;
        int depth = 0;
        bool isFolder = false;
        /// How much is in a folder.
        qsizetype count = 0;
        /// The place among the share's items; -1 for a folder.
        int item = -1;

        bool operator==(const Row&) const = default;
    };

    explicit ShareTree(QObject* parent = nullptr)
        : QAbstractListModel(parent) {}

    /// All folders are closed then. The tree keeps no copy: the caller shows them anew when they change.
    void show(const std::vector<Json>& items);
    Q_INVOKABLE void toggle(const QString& path);

    const std::vector<Row>& rows() const { return rows_; }
    int rowCount(const QModelIndex& parent = {}) const override {
        return parent.isValid() ? 0 : int(rows_.size());
    }
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

private:
    enum Role { NameRole = Qt::UserRole, PathRole, DepthRole, IsFolderRole, CountRole, ItemRole, IsOpenRole };

    struct Folder {
        QString name;
        QString path;
        QStringList folders;
        std::vector<Row> files;
    };

    Folder& folderAt(const QString& path);
    void addRows(std::vector<Row>& rows, const Folder& folder, int depth) const;
    void update();

    /// By their paths; the share's top has none.
    QHash<QString, Folder> folders_;
    QSet<QString> open_;
    std::vector<Row> rows_;
};
