/*
 * Lets administrators see who has been reported and switch those accounts off or on through
 * Accounts. ban and unban both go through reportedIn, so an account without a report cannot be
 * changed here. The reports themselves are read from user_reports and are left in place by either
 * step.
 */
#include "service/people/reported_users.h"

#include "service/accounts/admin_routes.h"

ReportedUsers::ReportedUsers(HttpServer& server, Database& database, Sessions& sessions, Accounts& accounts)
    : database_(database)
    , sessions_(sessions)
    , accounts_(accounts) {
    const AdminRoutes administration(server, sessions);
    administration.add("GET", "/api/social/admin/reported-users", this, &ReportedUsers::list);
    administration.add("POST", "/api/social/admin/reported-users/{}/ban", this, &ReportedUsers::ban);
    administration.add("POST", "/api/social/admin/reported-users/{}/unban", this, &ReportedUsers::unban);
}

Reply ReportedUsers::list(Request) {
    QJsonArray users;
    // Gives one row per reported person, however many reports there are, with the latest report
    // deciding the order.
    for (const QVariantMap& row : database_.rows(
             "SELECT users.id AS user_id, username, is_active, count(*) AS report_count, "
             "max(user_reports.created_at) AS last_report_time FROM user_reports "
             "JOIN users ON users.id = reported_id GROUP BY users.id ORDER BY last_report_time DESC"))
        users.append(QJsonObject::fromVariantMap(row));
    return users;
}

Reply ReportedUsers::ban(Request request) {
    const qint64 id = reportedIn(request);
    // The report is looked up first, so an administrator nobody has reported gets the 404 and not
    // this refusal.
    if (id == sessions_.user(request).id)
        throw Refusal(400, QStringLiteral("不能封禁自己的账号"));
    accounts_.setActive(id, false);
    return QJsonObject{{"message", QStringLiteral("已封禁")}};
}

Reply ReportedUsers::unban(Request request) {
    // Works because a ban keeps the reports; without them reportedIn would refuse to lift it.
    accounts_.setActive(reportedIn(request), true);
    return QJsonObject{{"message", QStringLiteral("已取消封禁")}};
}

qint64 ReportedUsers::reportedIn(const Request& request) const {
    const qint64 id = request.arguments[0].toLongLong();
    if (database_.row("SELECT 1 FROM user_reports WHERE reported_id = ?", {id}).isEmpty())
        throw Refusal(404, QStringLiteral("该用户没有被举报"));
    return id;
}

void ReportedUsers::addDemo() {
    // A single report, real or demo, is enough to stop here, so a second call adds nothing.
    if (!database_.row("SELECT 1 FROM user_reports").isEmpty())
        return;
    const struct {
        const char* reported;
        int reports;
        int hoursAgo;
    } people[] = {{"蓝胡子", 7, 3}, {"开场迟到", 2, 30}, {"饿了就吃", 1, 200}};
    // The first other users by id act as reporters, as many as reports says or fewer if there are
    // not enough. The reporter's id is added to the hours, which spreads the times: with hoursAgo
    // 3, user 5 reported 8 hours ago. A username that does not exist adds no rows.
    for (const auto& one : people)
        database_.run("INSERT INTO user_reports (user_id, reported_id, reason, created_at) "
                      "SELECT users.id, reported.id, '剧透', "
                      "strftime('%Y-%m-%dT%H:%M:%fZ', 'now', '-' || (? + users.id) || ' hours') "
                      "FROM users, users AS reported WHERE reported.username = ? AND users.id != reported.id "
                      "ORDER BY users.id LIMIT ?",
                      {one.hoursAgo, QString(one.reported), one.reports});
}
