/*
 * Keeps each showing as JSON text in one column and lists those that are not over yet. Because the
 * times are ISO text inside that JSON, the daily shift, the filter and the sorting are done here
 * and not in SQL. The shift changes only the copy that is sent; the stored record keeps its first
 * dates.
 */
#include "service/screenings.h"

#include <QDateTime>
#include <QJsonDocument>

namespace {

const QStringList times{"open_at", "start_at", "end_at"};

QDateTime timeOf(const QJsonObject& record, const QString& key) {
    return QDateTime::fromString(record[key].toString(), Qt::ISODate);
}

/// Moves one that is repeated daily on to the day on which it comes next.
void moveToNextDay(QJsonObject& record, const QDateTime& now) {
    const QDateTime end = timeOf(record, "end_at");
    if (!record["daily_repeat"].toBool() || !end.isValid() || end >= now)
        return;
    // The whole days since the end, and one more. If it ended 30 hours ago, that is 108000 / 86400
    // = 1, plus 1: moved by 2 days, the end lies 18 hours ahead.
    const qint64 days = end.secsTo(now) / 86400 + 1;
    // All three move by the same number of days, which keeps the distances between them.
    for (const QString& key : times)
        record[key] = timeOf(record, key).addDays(days).toString(Qt::ISODate);
}

} // namespace

Screenings::Screenings(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database)
    , sessions_(sessions) {
    database_.table("screenings", {"id INTEGER PRIMARY KEY AUTOINCREMENT", "record TEXT NOT NULL"});
    server.route("GET", "/api/screenings", this, &Screenings::list);
}

bool Screenings::isEmpty() const { return database_.row("SELECT id FROM screenings").isEmpty(); }

void Screenings::add(const QJsonObject& record) {
    database_.run("INSERT INTO screenings (record) VALUES (?)",
                  {QString::fromUtf8(QJsonDocument(record).toJson(QJsonDocument::Compact))});
}

void Screenings::moveMedia(const QString& oldOrigin, const QString& newOrigin) {
    // This replaces text anywhere in the record, whichever field it is in. With "/media/" at the
    // end, other addresses of the same origin stay as they are.
    database_.run("UPDATE screenings SET record = replace(record, ?, ?)",
                  {oldOrigin + "/media/", newOrigin + "/media/"});
}

Reply Screenings::list(Request request) {
    sessions_.user(request);
    const QDateTime now = QDateTime::currentDateTimeUtc();
    QList<QJsonObject> records;
    for (const QVariantMap& row : database_.rows("SELECT * FROM screenings")) {
        QJsonObject record = QJsonDocument::fromJson(row["record"].toString().toUtf8()).object();
        record["id"] = row["id"].toLongLong();
        // Has to come before the check of the end, or a daily showing would vanish from the list
        // once its first day is over. The sorting below relies on the moved times, too.
        moveToNextDay(record, now);
        if (timeOf(record, "end_at") >= now)
            records.append(record);
    }
    std::ranges::sort(records, {}, [](const QJsonObject& record) { return timeOf(record, "start_at"); });
    QJsonArray screenings;
    for (const QJsonObject& record : records)
        screenings.append(record);
    return QJsonObject{{"screenings", screenings}};
}
