/*
 * Keeps descriptions of screens as JSON text in the table dynamic_ui and serves them by key.
 * Reading one screen is registered on the server itself, while listing, saving, switching and
 * deleting go through AdminRoutes. The service's own address is stored as a placeholder: save puts
 * it in, and slot replaces it with the address of the request at hand, so image links still work
 * when host or port change. find is the common lookup that turns an unknown key into a 404.
 */
#include "service/content/activities.h"

#include <QJsonDocument>

namespace {

/// Stands for the service's own address, which is another at each start.
const char* const origin = "{origin}";

// The action's key has to match the one under which addDemo stores the page, or the banner leads
// nowhere.
const char* const banner = R"({
  "blocks": [
    {"type": "banner", "id": "friday", "badge": {"zh": "本周五", "en": "This Friday"},
     "title": {"zh": "一起看《湖上的夜晚》", "en": "Let us watch A Night on the Lake"},
     "subtitle": {"zh": "晚上八点开场，带上好朋友", "en": "At eight, bring your friends"},
     "image": "{origin}/media/cover-dusk.jpg", "dismissible": true,
     "action": {"type": "page", "key": "friday-night"}}]
})";

// Stored by addDemo without being parsed, like the other two texts, so a slip in the JSON shows up
// only when somebody reads the reply.
const char* const page = R"({
  "title": {"zh": "周五电影夜", "en": "Film night"},
  "blocks": [
    {"type": "banner", "badge": {"zh": "本周五 20:00", "en": "Friday, 8 pm"},
     "title": {"zh": "湖上的夜晚", "en": "A Night on the Lake"},
     "subtitle": {"zh": "两个人，一条船，一盏灯", "en": "Two people, a boat, a lamp"},
     "image": "{origin}/media/lake.jpg", "height": 220, "action": {"type": "room", "code": "520520"}},
    {"type": "text", "body": {"zh": "每周五晚上，我们一起看一部电影。迟到也没关系，进房间就会跟上大家的进度。",
                              "en": "Each Friday we watch a film together. Whoever is late joins where all are."}},
    {"type": "buttons", "buttons": [
      {"label": {"zh": "进房间", "en": "Enter the room"}, "action": {"type": "room", "code": "520520"}},
      {"label": {"zh": "自己开一间", "en": "Open my own"}, "style": "tonal", "action": {"type": "create_room"}},
      {"label": {"zh": "复制房间码", "en": "Copy the code"}, "style": "outlined", "action": {"type": "copy", "text": "520520"}},
      {"label": {"zh": "叫上朋友", "en": "Tell friends"}, "style": "text",
       "action": {"type": "share", "text": "周五晚上八点，一起看《湖上的夜晚》。房间码 520520"}}]},
    {"type": "notice", "tone": "info", "title": {"zh": "第一次来？", "en": "New here?"},
     "body": {"zh": "戴上耳机，打开麦克风，就像坐在一起。", "en": "With headphones and a microphone it is as if you sat side by side."}},
    {"type": "divider"},
    {"type": "card", "badge": {"zh": "放映表", "en": "Programme"}, "title": {"zh": "这个月看什么", "en": "This month"},
     "image": "{origin}/media/cover-forest.jpg",
     "bullets": [{"zh": "第一周：湖上的夜晚", "en": "Week one: A Night on the Lake"},
                 {"zh": "第二周：由大家投票决定", "en": "Week two: you decide"},
                 {"zh": "第三周：动画短片专场", "en": "Week three: short animations"}],
     "buttons": [{"label": {"zh": "看全部场次", "en": "All screenings"}, "style": "tonal",
                  "action": {"type": "native", "key": "screenings"}}]},
    {"type": "card", "title": {"zh": "想看点别的？", "en": "Something else?"},
     "body": {"zh": "去片源页逛逛，收藏的片子都在那里。", "en": "Have a look at the sources."},
     "action": {"type": "tab", "tab": "source"}},
    {"type": "image", "image": "{origin}/media/cover-city.jpg",
     "caption": {"zh": "上周的片尾，大家都没舍得关麦", "en": "Last week nobody wanted to leave"}},
    {"type": "bullets", "bullets": [{"zh": "不剧透", "en": "No spoilers"},
                                    {"zh": "弹幕请文明", "en": "Be kind in comments"}]},
    {"type": "spacer", "height": 8},
    {"type": "notice", "tone": "warning", "title": {"zh": "名额有限", "en": "Few seats"},
     "body": {"zh": "房间最多十个人，先到先坐。", "en": "The room holds ten."}},
    {"type": "notice", "tone": "success", "title": {"zh": "已有 36 场", "en": "36 evenings so far"},
     "buttons": [{"label": {"zh": "了解规则", "en": "The rules"}, "style": "text",
                  "action": {"type": "page", "key": "film-night-rules"}},
                 {"label": {"zh": "关闭", "en": "Close"}, "style": "text", "action": {"type": "close"}}]}]
})";

const char* const rules = R"({
  "title": {"zh": "电影夜的规则", "en": "The rules of film night"},
  "blocks": [{"type": "text", "body": {"zh": "准时开场，片尾之后投票选下一部。", "en": "We begin on time and vote after the credits."},
              "style": {"fontSize": 16, "bold": true, "align": "center"}}]
})";

} // namespace

Activities::Activities(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database) {
    // The primary key is what INSERT OR IGNORE in add and ON CONFLICT in save react to.
    database_.table("dynamic_ui",
                    {"key TEXT PRIMARY KEY", "name TEXT NOT NULL", "description TEXT", "body TEXT NOT NULL",
                     "enabled INTEGER NOT NULL DEFAULT 1", "created_at TEXT", "updated_at TEXT NOT NULL"});
    server.route("GET", "/api/dynamic_ui/{}", this, &Activities::slot);
    const AdminRoutes administration(server, sessions);
    administration.add("GET", "/api/dynamic_ui", this, &Activities::list);
    administration.add("POST", "/api/dynamic_ui/{}", this, &Activities::save);
    administration.add("POST", "/api/dynamic_ui/{}/enabled", this, &Activities::setEnabled);
    administration.add("DELETE", "/api/dynamic_ui/{}", this, &Activities::remove);
}

void Activities::add(const QString& key, const QString& name, const QString& description,
                     const QByteArray& body) {
    // A key that exists is left untouched, so adding the demo again to a kept database does not
    // undo what an administrator has saved.
    database_.run("INSERT OR IGNORE INTO dynamic_ui (key, name, description, body, created_at, updated_at) "
                  "VALUES (?, ?, ?, ?, ?, ?)",
                  {key, name, description, QString::fromUtf8(body), timeText(), timeText()});
}

void Activities::addDemo() {
    // list gives the newest row first, so in an empty table the banner, added last, comes out on
    // top.
    add("film-night-rules", QStringLiteral("电影夜的规则"), {}, rules);
    add("friday-night", QStringLiteral("周五电影夜"), QStringLiteral("每周五晚上的活动页"), page);
    add("home_promo_slot", QStringLiteral("大厅横幅"), QStringLiteral("大厅顶部的横幅，点开是周五电影夜"),
        banner);
}

// slot, setEnabled and remove come here, each from a route with one {}, so arguments[0] is there.
QVariantMap Activities::find(const Request& request) const {
    const QVariantMap row = database_.row("SELECT * FROM dynamic_ui WHERE key = ?", {request.arguments[0]});
    if (row.isEmpty())
        throw Refusal(404, QStringLiteral("配置不存在"));
    return row;
}

// A disabled screen is still given in full; its state is only reported as `enabled` in `meta`.
Reply Activities::slot(Request request) {
    const QVariantMap row = find(request);
    const QJsonObject meta{{"name", row["name"].toString()},
                           {"enabled", row["enabled"].toBool()},
                           {"updated_at", row["updated_at"].toString()}};
    // As it was written, down to the order of its keys.
    QString body = row["body"].toString();
    Reply reply;
    // The body is spliced in as text, since reading and writing it with Qt's JSON would sort the
    // keys. The reply is therefore valid only if the stored text is, which save ensures by parsing
    // before it stores. `{origin}/media/lake.jpg` becomes the request's address followed by
    // `/media/lake.jpg`.
    reply.body = R"({"success": true, "data": )" + body.replace(origin, originOf(request)).toUtf8() +
                 R"(, "meta": )" + QJsonDocument(meta).toJson(QJsonDocument::Compact) + "}";
    return reply;
}

Reply Activities::list(Request) {
    QJsonArray all;
    // Saving an existing key updates its row in place, so an edited screen keeps its position in
    // the list.
    for (const QVariantMap& row : database_.rows("SELECT * FROM dynamic_ui ORDER BY rowid DESC"))
        all.append(QJsonObject{{"config_key", row["key"].toString()},
                               {"config_name", row["name"].toString()},
                               {"description", row["description"].toString()},
                               {"enabled", row["enabled"].toBool()},
                               {"created_at", QJsonValue::fromVariant(row["created_at"])},
                               {"updated_at", row["updated_at"].toString()}});
    return QJsonObject{{"success", true}, {"data", all}};
}

Reply Activities::save(Request request) {
    // Throws 422 for a body that is not a JSON object, before anything reaches the table. The
    // parsed form serves only to read `_meta`; what is stored is the text of the body, `_meta`
    // included.
    const Json document = request.document();
    const Json& meta = objectAt(document, "_meta");
    const QString key = request.arguments[0];
    // One statement both creates and replaces. created_at and enabled are not among the updated
    // columns, so an edited screen keeps its first date and stays switched off if it was; a new
    // one starts enabled by the column's default. The address by which the administrator reached
    // the service is turned back into the placeholder, the reverse of what slot does.
    database_.run(
        "INSERT INTO dynamic_ui (key, name, description, body, created_at, updated_at) "
        "VALUES (?, ?, ?, ?, ?, ?) ON CONFLICT (key) DO UPDATE SET name = excluded.name, "
        "description = excluded.description, body = excluded.body, updated_at = excluded.updated_at",
        {key, textAt(meta, "name", key), textAt(meta, "description", ""),
         QString::fromUtf8(request.body).replace(originOf(request), origin), timeText(), timeText()});
    return QJsonObject{{"success", true}};
}

Reply Activities::setEnabled(Request request) {
    // An UPDATE that matches no row would succeed silently; looking the key up first makes that a
    // 404.
    const QVariantMap row = find(request);
    // A missing `enabled`, or one that is not a boolean, counts as false and switches the screen
    // off.
    database_.run("UPDATE dynamic_ui SET enabled = ?, updated_at = ? WHERE key = ?",
                  {request.json()["enabled"].toBool(), timeText(), row["key"]});
    return QJsonObject{{"success", true}};
}

Reply Activities::remove(Request request) {
    // Deleting the same key a second time gives 404, because find runs before the statement.
    database_.run("DELETE FROM dynamic_ui WHERE key = ?", {find(request)["key"]});
    return QJsonObject{{"success", true}};
}
