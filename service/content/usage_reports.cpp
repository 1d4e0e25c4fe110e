#include "service/content/usage_reports.h"

#include "service/accounts/admin_routes.h"
#include "service/common/day_range.h"

#include <QJsonDocument>

UsageReports::UsageReports(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database)
    , sessions_(sessions) {
    database_.table("usage_records",
                    {"id INTEGER PRIMARY KEY", "user_id INTEGER NOT NULL", "report TEXT NOT NULL",
                     "created_at TEXT NOT NULL", "day TEXT", "ip TEXT"});
    // Who came on a day, and on which days somebody came.
    database_.run("CREATE INDEX IF NOT EXISTS usage_of_day ON usage_records (day, user_id)");
    database_.run("CREATE INDEX IF NOT EXISTS usage_of_user ON usage_records (user_id, day)");
    database_.run("UPDATE usage_records SET day = date(created_at, 'localtime') WHERE day IS NULL");
    // One that SQLite cannot read would make all of them unreadable; its visit still counts.
    database_.run("UPDATE usage_records SET report = '{}' WHERE NOT json_valid(report)");
    server.route("POST", "/api/usage/record", this, &UsageReports::record);
    AdminRoutes(server, sessions).add("GET", "/api/usage/stats", this, &UsageReports::visits);
}

Reply UsageReports::record(Request request) {
    const User user = sessions_.user(request);
    // Written anew: the reader of a request forgives what SQLite does not.
    const QByteArray report = QJsonDocument(request.json()).toJson(QJsonDocument::Compact);
    constexpr qsizetype most = 4000;
    if (report.size() > most)
        throw Refusal(413, QStringLiteral("内容过长"));
    database_.run("INSERT INTO usage_records (user_id, report, created_at, day, ip) VALUES (?, ?, ?, ?, ?)",
                  {user.id, QString::fromUtf8(report), timeText(), QDate::currentDate().toString(Qt::ISODate),
                   request.address});
    return QJsonObject{{"message", QStringLiteral("记录成功")}};
}

Reply UsageReports::visits(Request request) {
    QJsonArray visits;
    // Beside max() SQLite gives the columns of the row that has it: the last visit's.
    for (const QVariantMap& row :
         database_.rows("SELECT day AS access_date, count(*) AS access_count, username, "
                        "datetime(max(usage_records.created_at), 'localtime') AS last_access_time, "
                        "json_extract(report, '$.device_info') AS device_info, "
                        "json_extract(report, '$.os_version') AS os_version, "
                        "json_extract(report, '$.app_version') AS app_version, "
                        "json_extract(report, '$.device_id') AS device_id "
                        "FROM usage_records LEFT JOIN users ON users.id = user_id WHERE day BETWEEN ? AND ? "
                        "GROUP BY day, user_id ORDER BY last_access_time DESC",
                        DayRange::in(request).days()))
        visits.append(QJsonObject::fromVariantMap(row));
    return visits;
}
