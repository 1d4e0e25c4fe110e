#pragma once

#include <QAbstractListModel>
#include <QDateTime>
#include <QQmlEngine>

/// What a page has done to find a video, line by line, for people who want to know why it doesn't play.
class AnimeLog : public QAbstractListModel {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to an AnimePlayerPage")
    Q_PROPERTY(int count READ count NOTIFY changed)

public:
    enum Kind { Error, Success, Progress, Search, Other };
    Q_ENUM(Kind)

    using QAbstractListModel::QAbstractListModel;

    void add(const QDateTime& time, const QString& message);
    void clear();
    /// The first link in a line; empty when it has none.
    static QString linkIn(const QString& line);
    static Kind kindOf(const QString& line);

    int count() const { return int(lines_.size()); }
    int rowCount(const QModelIndex& parent = {}) const override { return parent.isValid() ? 0 : count(); }
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override { return {{LineRole, "line"}, {KindRole, "kind"}}; }

signals:
    void changed();

private:
    enum { LineRole = Qt::UserRole, KindRole };

    QStringList lines_;
};
