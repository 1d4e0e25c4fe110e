/*
 * Runs a couple from the first request to separation and return, and ranks those who agree to be
 * shown. A person's newest couples row decides their state: none, standing while separated_by is
 * null, or separated. For coolingDays after a separation the couple can be restored, and neither
 * may bind to somebody else. Requests of both kinds share one table and go through handle, which
 * checks and removes them; handleBind or handleRestore then changes the couple. pairOf gives the
 * standing couple, seen from the user who asks.
 */
#include "service/people/couples.h"

#include "service/common/shown_text.h"

namespace {

constexpr int coolingDays = 30;

// Gives 0 for today, and also for text that is no date, since daysTo returns 0 when either date is
// invalid.
int daysSince(const QVariant& day) {
    return int(QDate::fromString(day.toString(), Qt::ISODate).daysTo(QDate::currentDate()));
}

int daysTogether(const QVariant& since) { return daysSince(since) + 1; }

bool isSeparated(const QVariantMap& couple) { return !couple["separated_by"].isNull(); }

// On the day of separation 30 are left, after 12 days 18, and from the 30th day on 0. A standing
// or missing couple also gives 0, so callers that must tell these apart look at isSeparated or
// isEmpty as well.
int coolingDaysLeft(const QVariantMap& couple) {
    return isSeparated(couple) ? std::max(0, coolingDays - daysSince(couple["separated_on"])) : 0;
}

// Also refuses a user with no couple or a standing one, as both have 0 days left. Code after this
// call can therefore count on a separated couple.
void refuseWhenCooled(const QVariantMap& couple) {
    if (coolingDaysLeft(couple) == 0)
        throw Refusal(400, QStringLiteral("冷静期已结束"));
}

/// The columns are kept by place; what one gave the other stands under the other's.
QString nicknameColumn(const QVariantMap& couple, qint64 userId) {
    // Pass the id of the one who bears the name, not of the one who gave it. An id from outside
    // the couple would be taken for the second person's.
    return couple["first_id"].toLongLong() == userId ? "first_nickname" : "second_nickname";
}

qint64 partnerIn(const QVariantMap& couple, qint64 userId) {
    const qint64 first = couple["first_id"].toLongLong();
    return first == userId ? couple["second_id"].toLongLong() : first;
}

QJsonObject message(const QString& text) { return {{"message", text}}; }

} // namespace

Couples::Couples(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database)
    , sessions_(sessions) {
    const QString user = "INTEGER NOT NULL REFERENCES users(id) ON DELETE CASCADE";
    // Ended couples keep their rows, so a user can have several. AUTOINCREMENT makes the highest
    // id the newest, which latestOf relies on.
    database_.table("couples",
                    {"id INTEGER PRIMARY KEY AUTOINCREMENT", "first_id " + user, "second_id " + user,
                     "since TEXT NOT NULL", "first_nickname TEXT", "second_nickname TEXT", "anniversary TEXT",
                     "in_ranking INTEGER NOT NULL DEFAULT 0", "separated_by INTEGER", "separated_on TEXT"});
    // Requests in both directions and of both kinds can stand side by side. A second one of the
    // same kind to the same person collides, and that is what lets ask replace the first.
    database_.table("couple_requests",
                    {"id INTEGER PRIMARY KEY AUTOINCREMENT", "requester_id " + user, "target_id " + user,
                     "message TEXT NOT NULL", "is_restoring INTEGER NOT NULL",
                     "UNIQUE (requester_id, target_id, is_restoring)"});
    server.route("GET", "/api/social/couple/info", this, &Couples::info);
    server.route("PUT", "/api/social/couple/info", this, &Couples::change);
    server.route("DELETE", "/api/social/couple", this, &Couples::end);
    server.route("GET", "/api/social/couple/requests", this, &Couples::bindRequests);
    server.route("POST", "/api/social/couple/request", this, &Couples::askToBind);
    server.route("POST", "/api/social/couple/requests/{}/handle", this, &Couples::handleBind);
    server.route("GET", "/api/social/couple/restore/requests", this, &Couples::restoreRequests);
    server.route("POST", "/api/social/couple/restore/request", this, &Couples::askToRestore);
    server.route("POST", "/api/social/couple/restore/requests/{}/handle", this, &Couples::handleRestore);
    server.route("POST", "/api/social/couple/cleanup-inactive-users", this, &Couples::cleanUp);
    server.route("GET", "/api/social/couple/rankings", this, &Couples::rank);
}

QVariantMap Couples::latestOf(qint64 userId) const {
    return database_.row("SELECT * FROM couples WHERE ? IN (first_id, second_id) ORDER BY id DESC LIMIT 1",
                         {userId});
}

QJsonObject Couples::person(qint64 userId) const {
    return QJsonObject::fromVariantMap(
        database_.row("SELECT id, username, email, avatar_url FROM users WHERE id = ?", {userId}));
}

Couples::Pair Couples::pairOf(const Request& request) const {
    const qint64 user = sessions_.user(request).id;
    const QVariantMap couple = latestOf(user);
    if (couple.isEmpty() || isSeparated(couple))
        throw Refusal(403, QStringLiteral("请先绑定情侣关系"));
    return {couple["id"].toLongLong(), user, partnerIn(couple, user), couple["since"].toString()};
}

// Clears requests of either kind to or from both people, so that none made before can be accepted
// later. Whether they are free is not checked here; handle does that first with refuseTaken.
qint64 Couples::bind(qint64 firstId, qint64 secondId, const QDate& since) {
    database_.run("DELETE FROM couple_requests WHERE requester_id IN (?, ?) OR target_id IN (?, ?)",
                  {firstId, secondId, firstId, secondId});
    return database_.run("INSERT INTO couples (first_id, second_id, since) VALUES (?, ?, ?)",
                         {firstId, secondId, since.toString(Qt::ISODate)});
}

// Asking again replaces the earlier request under a new id, so an answer to the old id ends in a
// 404. A message left out arrives as a null string and is made an empty one first.
void Couples::ask(qint64 requesterId, qint64 targetId, const QString& message, bool isRestoring) {
    database_.run("INSERT OR REPLACE INTO couple_requests (requester_id, target_id, message, is_restoring) "
                  "VALUES (?, ?, ?, ?)",
                  {requesterId, targetId,
                   shownText(message.isNull() ? "" : message, 200, QStringLiteral("留言")), isRestoring});
}

// Only marks the row. Its start, nicknames and anniversary stay, so handleRestore need only clear
// these two columns.
void Couples::breakUp(qint64 coupleId, qint64 userId) {
    database_.run("UPDATE couples SET separated_by = ?, separated_on = ? WHERE id = ?",
                  {userId, QDate::currentDate().toString(Qt::ISODate), coupleId});
}

Reply Couples::info(Request request) {
    const qint64 user = sessions_.user(request).id;
    const QVariantMap couple = latestOf(user);
    if (couple.isEmpty())
        return QJsonObject{{"has_couple", false}, {"is_separated", false}};
    QJsonObject partner = person(partnerIn(couple, user));
    // The newest row stays separated after the cooling period too; remaining_days is then 0 and
    // the period inactive.
    if (isSeparated(couple))
        return QJsonObject{{"has_couple", false},
                           {"is_separated", true},
                           {"cooling_period_info",
                            QJsonObject{{"partner", partner},
                                        {"remaining_days", coolingDaysLeft(couple)},
                                        {"is_cooling_period_active", coolingDaysLeft(couple) > 0},
                                        {"separated_by_me", couple["separated_by"].toLongLong() == user}}}};
    // This is the name the user gave the partner; current_nickname below is the one the partner
    // gave the user.
    partner["nickname"] = couple[nicknameColumn(couple, partnerIn(couple, user))].toString();
    return QJsonObject{
        {"has_couple", true},
        {"is_separated", false},
        {"couple", QJsonObject{{"partner", partner},
                               {"days_together", daysTogether(couple["since"])},
                               {"anniversary_date", QJsonValue::fromVariant(couple["anniversary"])},
                               {"current_nickname", couple[nicknameColumn(couple, user)].toString()},
                               {"show_in_ranking", couple["in_ranking"].toBool()}}}};
}

Reply Couples::change(Request request) {
    const Pair pair = pairOf(request);
    const QJsonObject changes = request.json();
    // The column becomes part of the statement, so it must be a name written in this code. Fields
    // absent from the body keep their values.
    const auto set = [&](const QString& column, const QVariant& value) {
        database_.run("UPDATE couples SET " + column + " = ? WHERE id = ?", {value, pair.id});
    };
    if (changes.contains("nickname")) {
        const QString nickname = changes["nickname"].toString();
        if (nickname.size() > 20)
            throw Refusal(400, QStringLiteral("昵称不能超过20个字符"));
        set(nicknameColumn(latestOf(pair.userId), pair.partnerId), nickname);
    }
    if (changes.contains("anniversary_date")) {
        const QDate day = QDate::fromString(changes["anniversary_date"].toString(), Qt::ISODate);
        // Where the couple lives it may be tomorrow already.
        if (!day.isValid() || day > QDate::currentDate().addDays(1))
            throw Refusal(400, QStringLiteral("纪念日不正确"));
        set("anniversary", day.toString(Qt::ISODate));
    }
    if (changes.contains("show_in_ranking"))
        set("in_ranking", changes["show_in_ranking"].toBool());
    return message(QStringLiteral("已保存"));
}

Reply Couples::end(Request request) {
    // Refuses a couple that is already separated, so ending it twice cannot start the cooling
    // period anew.
    const Pair pair = pairOf(request);
    breakUp(pair.id, pair.userId);
    return message(QStringLiteral("已解除"));
}

Reply Couples::listRequests(const Request& request, bool isRestoring) const {
    const qint64 user = sessions_.user(request).id;
    QJsonArray requests;
    // Restore requests are not deleted when the period runs out; they are only no longer listed.
    if (isRestoring && coolingDaysLeft(latestOf(user)) == 0)
        return QJsonObject{{"requests", requests}};
    for (const QVariantMap& row :
         database_.rows("SELECT * FROM couple_requests WHERE target_id = ? AND is_restoring = ? ORDER BY id",
                        {user, isRestoring}))
        requests.append(QJsonObject{{"id", row["id"].toLongLong()},
                                    {"requester", person(row["requester_id"].toLongLong())},
                                    {"message", row["message"].toString()}});
    return QJsonObject{{"requests", requests}};
}

// A user is free without a couple, or once the cooling period of the newest one is over. The
// separation has to be tested first, because a standing couple has 0 days left as well.
void Couples::refuseTaken(qint64 userId, const QString& detail) const {
    const QVariantMap couple = latestOf(userId);
    if (!couple.isEmpty() && (!isSeparated(couple) || coolingDaysLeft(couple) > 0))
        throw Refusal(400, detail);
}

Reply Couples::askToBind(Request request) {
    const User user = sessions_.user(request);
    const QJsonObject body = request.json();
    const QVariantMap target =
        database_.row("SELECT id FROM users WHERE email = ?", {body["target_email"].toString().trimmed()});
    if (target.isEmpty())
        throw Refusal(404, QStringLiteral("该邮箱未注册"));
    const qint64 targetId = target["id"].toLongLong();
    if (targetId == user.id)
        throw Refusal(400, QStringLiteral("不能和自己绑定"));
    // Both people are checked again in handle, since either may have bound to somebody else before
    // the answer.
    refuseTaken(user.id, QStringLiteral("你已有情侣关系，或仍在冷静期内"));
    refuseTaken(targetId, QStringLiteral("对方已有情侣关系，或仍在冷静期内"));
    ask(user.id, targetId, body["message"].toString(), false);
    return message(QStringLiteral("申请已发送"));
}

Reply Couples::askToRestore(Request request) {
    const qint64 user = sessions_.user(request).id;
    const QVariantMap couple = latestOf(user);
    // Has to come before partnerIn, which needs a couple. Either of the two may ask, whoever ended
    // it.
    refuseWhenCooled(couple);
    ask(user, partnerIn(couple, user), request.json()["message"].toString(), true);
    return message(QStringLiteral("申请已发送"));
}

// Returns the request when it was accepted and an empty map when it was rejected, so callers
// change the couple only for a filled one.
QVariantMap Couples::handle(const Request& request, bool isRestoring) {
    const QString action = request.json()["action"].toString();
    if (action != "accept" && action != "reject")
        throw Refusal(422, QStringLiteral("没有这个操作"));
    // Only the person asked can answer; for the requester the same id ends in the 404.
    const QVariantMap asked =
        database_.row("SELECT * FROM couple_requests WHERE id = ? AND target_id = ? AND is_restoring = ?",
                      {request.arguments[0], sessions_.user(request).id, isRestoring});
    if (asked.isEmpty())
        throw Refusal(404, QStringLiteral("申请已失效"));
    // These checks come before the delete, so a refused acceptance leaves the request in place. A
    // rejection skips them, and an outdated request can still be cleared away.
    if (action == "accept" && isRestoring)
        refuseWhenCooled(latestOf(request));
    if (action == "accept" && !isRestoring)
        for (const char* side : {"requester_id", "target_id"})
            refuseTaken(asked[side].toLongLong(), QStringLiteral("其中一方已有情侣关系"));
    database_.run("DELETE FROM couple_requests WHERE id = ?", {asked["id"]});
    return action == "accept" ? asked : QVariantMap();
}

Reply Couples::handleBind(Request request) {
    const QVariantMap accepted = handle(request, false);
    // The requester becomes first_id and the target second_id, which settles whose nickname stands
    // in which column.
    if (!accepted.isEmpty())
        bind(accepted["requester_id"].toLongLong(), accepted["target_id"].toLongLong(), QDate::currentDate());
    return message(QStringLiteral("已处理"));
}

Reply Couples::handleRestore(Request request) {
    const QVariantMap accepted = handle(request, true);
    // The row keeps its id and its start, so recorded moments stay attached and days_together
    // includes the time apart.
    if (!accepted.isEmpty())
        database_.run("UPDATE couples SET separated_by = NULL, separated_on = NULL WHERE id = ?",
                      {latestOf(request)["id"]});
    return QJsonObject{{"couple_restored", !accepted.isEmpty()}};
}

Reply Couples::cleanUp(Request request) {
    sessions_.user(request);
    // Counting before and after covers couples only: 7 rows and then 5 report 2, whatever requests
    // went as well.
    const int before = database_.row("SELECT count(*) AS number FROM couples")["number"].toInt();
    database_.run("DELETE FROM couple_requests WHERE requester_id IN (" + selectDeleted + ")");
    database_.run("DELETE FROM couples WHERE first_id IN (" + selectDeleted + ") OR second_id IN (" +
                  selectDeleted + ")");
    const int after = database_.row("SELECT count(*) AS number FROM couples")["number"].toInt();
    return QJsonObject{{"message", QStringLiteral("清理完成")}, {"cleaned_count", before - after}};
}

Reply Couples::rank(Request request) {
    const qint64 user = sessions_.user(request).id;
    const int size = std::clamp(request.query["page_size"].toInt(), 1, 100);
    const int start = (std::max(1, request.query["page"].toInt()) - 1) * size;
    const auto partner = [this](const QVariantMap& couple, const char* id, const char* nickname) {
        QJsonObject shown = person(couple[id].toLongLong());
        // Everybody reads this.
        shown.remove("email");
        shown["nickname"] = couple[nickname].toString();
        return shown;
    };
    QJsonArray rankings;
    QJsonValue own;
    int place = 0;
    // The earliest start comes first. Couples with the same start still get different ranks, the
    // lower id before the higher.
    for (const QVariantMap& couple : database_.rows(
             "SELECT * FROM couples WHERE in_ranking AND separated_by IS NULL ORDER BY since, id")) {
        const int days = daysTogether(couple["since"]);
        const bool isOwn =
            couple["first_id"].toLongLong() == user || couple["second_id"].toLongLong() == user;
        // Counts each ranked couple, on the page or not, because the total and the user's own rank
        // need the whole list. own stays null when the user's couple is not in the ranking.
        ++place;
        if (isOwn)
            own = QJsonObject{{"rank", place}, {"days_together", days}};
        // place counts from 1 and start from 0: page 2 of size 20 has start 20 and shows places 21
        // to 40.
        if (place > start && place <= start + size)
            rankings.append(QJsonObject{{"rank", place},
                                        {"is_current_user_couple", isOwn},
                                        {"user1", partner(couple, "first_id", "first_nickname")},
                                        {"user2", partner(couple, "second_id", "second_nickname")},
                                        {"days_together", days}});
    }
    return QJsonObject{
        {"rankings", rankings}, {"current_user_couple", own}, {"total", place}, {"display_total", place}};
}
