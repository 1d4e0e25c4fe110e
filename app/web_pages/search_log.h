#pragma once

#include <QAbstractListModel>
#include <QQmlEngine>

/// What has been done to find a video, line by line, for people who want to know why none plays. Pages write
/// here, too, as much as they like: only the newest thousand lines stay.
class SearchLog : public QAbstractListModel {
    Q_OBJECT
    QML_ANONYMOUS
    Q_PROPERTY(int count READ count NOTIFY changed)

public:
    using QAbstractListModel::QAbstractListModel;

    void addLine(const QString& line);
    void clear();

    const QStringList& lines() const { return lines_; }
    int count() const { return int(lines_.size()); }
    int rowCount(const QModelIndex& parent = {}) const override { return parent.isValid() ? 0 : count(); }
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override { return {{LineRole, "line"}}; }

signals:
    void changed();

protected:
    enum { LineRole = Qt::UserRole, FurtherRole };

private:
    QStringList lines_;
};
