#pragma once

#include <QSqlDatabase>
#include <QStringList>
#include <QVariantMap>

/// The present time as the service writes it into records, in UTC.
QString timeText();

/// The service's one SQLite file. Values go in as bound parameters only; every failure throws.
class Database {
public:
    explicit Database(const QString& file);
    ~Database();
    Q_DISABLE_COPY_MOVE(Database)

    /// Creates the table, or adds the columns that a file from an earlier day lacks.
    void table(const QString& name, const QStringList& columns);

    QList<QVariantMap> rows(const QString& sql, const QVariantList& values = {}) const;
    /// The first row, or an empty map.
    QVariantMap row(const QString& sql, const QVariantList& values = {}) const;
    /// Gives the id of an inserted row.
    qint64 run(const QString& sql, const QVariantList& values = {}) const;

private:
    QSqlDatabase database_;
};
