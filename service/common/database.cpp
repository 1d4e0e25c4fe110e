/*
 * Wraps one SQLite connection, through which the statements of rows, row and run go by way of
 * executed, which prepares, binds and throws on failure. The constructor opens the file and sets
 * up the connection before anybody can use it; table then brings the schema up to what the code
 * expects. Results are copied into maps, so none of them depends on a living query.
 */
#include "service/common/database.h"

#include <QDateTime>
#include <QDir>
#include <QFileInfo>
#include <QSqlError>
#include <QSqlQuery>
#include <QSqlRecord>

#include <stdexcept>

namespace {

QSqlQuery executed(const QSqlDatabase& database, const QString& sql, const QVariantList& values) {
    QSqlQuery query(database);
    bool ok = query.prepare(sql);
    for (const QVariant& value : values)
        query.addBindValue(value);
    // After a failed prepare nothing is executed, so the error reported is still that of the
    // prepare.
    ok = ok && query.exec();
    if (!ok)
        throw std::runtime_error((query.lastError().text() + " in " + sql).toStdString());
    return query;
}

} // namespace

// Always UTC and with milliseconds, so that comparing the texts compares the times.
QString timeText() { return QDateTime::currentDateTimeUtc().toString(Qt::ISODateWithMs); }

Database::Database(const QString& file)
    : database_(QSqlDatabase::addDatabase("QSQLITE")) {
    // SQLite creates a missing file but not a missing folder.
    QDir().mkpath(QFileInfo(file).absolutePath());
    database_.setDatabaseName(file);
    if (!database_.open())
        throw std::runtime_error((file + ": " + database_.lastError().text()).toStdString());
    run("PRAGMA journal_mode = WAL");
    // SQLite leaves foreign keys unchecked unless each connection asks for them; without this no
    // ON DELETE CASCADE would work.
    run("PRAGMA foreign_keys = ON");
    run("PRAGMA synchronous = NORMAL");
    // It holds password hashes and the key that signs tokens.
    QFile::setPermissions(file, QFile::ReadOwner | QFile::WriteOwner);
}

Database::~Database() {
    const QString name = database_.connectionName();
    // Qt wants no copy of the connection left when it is removed, so the member is emptied first
    // and the name fetched before that.
    database_ = {};
    QSqlDatabase::removeDatabase(name);
}

void Database::table(const QString& name, const QStringList& columns) {
    run("CREATE TABLE IF NOT EXISTS " + name + " (" + columns.join(", ") + ")");
    // Read after the creation, so a new table already knows its columns and is not altered.
    const QSqlRecord known = database_.record(name);
    for (const QString& column : columns) {
        const QString columnName = column.section(' ', 0, 0);
        // A first word in capitals, as in "PRIMARY KEY (announcement_id, user_id)", begins a
        // constraint and not a column, so column names need a small letter. SQLite adds a NOT NULL
        // column to an existing table only if it has a default other than null.
        if (columnName != columnName.toUpper() && !known.contains(columnName))
            run("ALTER TABLE " + name + " ADD COLUMN " + column);
    }
}

QList<QVariantMap> Database::rows(const QString& sql, const QVariantList& values) const {
    QSqlQuery query = executed(database_, sql, values);
    QList<QVariantMap> rows;
    while (query.next()) {
        const QSqlRecord record = query.record();
        QVariantMap row;
        // Two columns of the same name leave one entry, the later one; a join has to rename them
        // with AS.
        for (int i = 0; i < record.count(); ++i)
            row.insert(record.fieldName(i), record.value(i));
        rows.append(row);
    }
    return rows;
}

QVariantMap Database::row(const QString& sql, const QVariantList& values) const {
    const QList<QVariantMap> found = rows(sql, values);
    return found.isEmpty() ? QVariantMap() : found.first();
}

// The id means something only after an insert that took place, not after an update or an ignored
// insert.
qint64 Database::run(const QString& sql, const QVariantList& values) const {
    return executed(database_, sql, values).lastInsertId().toLongLong();
}
