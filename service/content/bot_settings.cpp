/*
 * Keeps the settings of the bots as one JSON document in a single row, and their accounts as rows
 * of a second table. A usable bot is an entry of the document joined through its user_id to an
 * active account. The document is read and parsed anew whenever it is needed, so there is no copy
 * in memory to keep in step. A change is saved before changed is called, so a listener that asks
 * for bots() gets the new state. When no settings are stored, the constructor writes a first
 * document with two bots.
 */
#include "service/content/bot_settings.h"

#include "service/accounts/admin_routes.h"

namespace {

/// Stands for the key of the model. These bots answer without one, so that there is a key is all that is
/// kept.
const QString maskedKey = QStringLiteral("********");
/// Far from the ids of people, who are in the same rooms.
constexpr qint64 firstAccountId = 900001;
// Counted in UTF-16 units, as QString::size does. The refusal in addAccount spells out the same
// 50.
constexpr int longestName = 50;

Reply accepted(const Json& data) { return Json{{"code", 1}, {"data", data}}; }

} // namespace

BotSettings::BotSettings(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database) {
    // The CHECK allows no second row, so save replaces the document instead of adding another.
    database_.table("bot_settings", {"id INTEGER PRIMARY KEY CHECK (id = 1)", "document TEXT NOT NULL"});
    database_.table("bot_accounts", {"id INTEGER PRIMARY KEY", "username TEXT NOT NULL UNIQUE COLLATE NOCASE",
                                     "is_active INTEGER NOT NULL DEFAULT 1"});
    const AdminRoutes administration(server, sessions);
    administration.add("GET", "/api/admin/room-bot", this, &BotSettings::show);
    administration.add("POST", "/api/admin/room-bot", this, &BotSettings::change);
    administration.add("GET", "/api/admin/room-bot/users", this, &BotSettings::listAccounts);
    administration.add("POST", "/api/admin/room-bot/users", this, &BotSettings::addAccount);
    administration.add("GET", "/api/admin/room-bot/summon-users", this, &BotSettings::findUsers);
    // Must come after both tables are there, since the first bots write to each of them.
    if (database_.row("SELECT id FROM bot_settings").isEmpty())
        addFirstBots();
}

void BotSettings::addFirstBots() {
    const struct {
        const char* name;
        const char* alias;
        const char* persona;
    } first[] = {{"影评人老周", "老周", "看过很多老电影，说话慢，爱讲镜头和光。"},
                 {"小舟", "舟舟", "话不多但很捧场，喜欢接梗。"}};
    Json bots = Json::array();
    for (const auto& [name, alias, persona] : first) {
        // The account is made first because the entry needs its id. On an empty table the first
        // bot gets 900001 and is named "user-900001", the second 900002. default_public is true
        // just for the first, as the array is still empty while that entry is built.
        const qint64 account = add(name);
        bots.push_back({{"id", QStringLiteral("user-%1").arg(account)},
                        {"enabled", true},
                        {"user_id", account},
                        {"aliases", {alias}},
                        {"rooms", Json::array()},
                        {"auto_join_empty_public", false},
                        {"default_public", bots.empty()},
                        {"allow_summon", true},
                        {"persona", persona}});
    }
    save({{"ai", {{"base_url", ""}, {"model", ""}, {"api_key", ""}, {"timeout_sec", 25}}},
          {"summon", {{"enabled", true}, {"access_mode", "all"}, {"user_ids", Json::array()}}},
          {"bots", bots}});
}

Json BotSettings::document() const {
    // A document that is missing or can't be parsed becomes JSON null instead of an error.
    return parseJson(database_.row("SELECT document FROM bot_settings")["document"].toString())
        .value_or(Json());
}

void BotSettings::save(const Json& document) {
    database_.run("INSERT OR REPLACE INTO bot_settings (id, document) VALUES (1, ?)", {jsonText(document)});
}

qint64 BotSettings::add(const QString& username) {
    // An aggregate without GROUP BY yields one row even for an empty table, so there is always
    // something to insert. max(id) is then NULL and coalesce falls back to firstAccountId; later
    // accounts get the highest id plus one.
    return database_.run(
        "INSERT INTO bot_accounts (id, username) SELECT coalesce(max(id) + 1, ?), ? FROM bot_accounts",
        {firstAccountId, username});
}

std::vector<BotSettings::Bot> BotSettings::bots() const {
    const Json document = this->document();
    std::vector<Bot> bots;
    for (const Json& bot : listAt(document, "bots")) {
        // An entry can outlive its account or point to one that is shut; such a bot is left out,
        // like one that is switched off. The names begin with the account's own, followed by the
        // aliases.
        const auto account = this->account(intAt(bot, "user_id"));
        if (!flagAt(bot, "enabled") || !account)
            continue;
        bots.push_back({.id = textAt(bot, "id"),
                        .account = *account,
                        .names = QStringList(account->username) + textsAt(bot, "aliases"),
                        .canBeSummoned = flagAt(bot, "allow_summon")});
    }
    return bots;
}

std::optional<User> BotSettings::account(qint64 id) const {
    const QVariantMap found = database_.row("SELECT * FROM bot_accounts WHERE id = ? AND is_active", {id});
    if (found.isEmpty())
        return {};
    // Just the id and the name are filled in; the other members of User keep their defaults.
    return User{.id = found["id"].toLongLong(), .username = found["username"].toString()};
}

bool BotSettings::maySummon(const User& user) const {
    // Held in a local because rules and chosen may refer into it until the return.
    const Json document = this->document();
    const Json& rules = objectAt(document, "summon");
    const Json& chosen = listAt(rules, "user_ids");
    // The switch counts for everybody, administrators too. Past it, being an administrator, the
    // mode "all" or a place in the list is enough. With another mode and user_ids [7], user 7 may
    // summon and user 8 may not. The ids must be JSON numbers: a "7" in quotes equals no id.
    return flagAt(rules, "enabled") && (user.isAdmin || textAt(rules, "access_mode") == u"all" ||
                                        std::ranges::find(chosen, Json(user.id)) != chosen.end());
}

Reply BotSettings::show(Request) { return accepted(document()); }

Reply BotSettings::change(Request request) {
    Json document = request.document();
    // The lines below write into "ai" as an object, so its shape has to be settled before them.
    if (!valueAt(document, "bots").is_array() || !valueAt(document, "ai").is_object())
        throw Refusal(422, QStringLiteral("Bot 配置不完整"));
    const bool hasNewKey = !textAt(document["ai"], "api_key").isEmpty();
    // A key that was sent is replaced by the mask before saving, and so is the mask itself when a
    // client sends it back. An empty one keeps what is stored, so saving other settings doesn't
    // make the key look unset.
    document["ai"]["api_key"] = hasNewKey ? maskedKey : textAt(this->document()["ai"], "api_key");
    save(document);
    changed();
    return accepted(document);
}

Reply BotSettings::listAccounts(Request) {
    Json accounts = Json::array();
    // Accounts that are shut are listed too, although bots() passes over them.
    for (const QVariantMap& row : database_.rows("SELECT * FROM bot_accounts ORDER BY id"))
        accounts.push_back(variantToJson(row));
    return accepted(accounts);
}

Reply BotSettings::addAccount(Request request) {
    const QString name = request.json()["username"].toString().trimmed();
    if (name.isEmpty() || name.size() > longestName)
        throw Refusal(422, QStringLiteral("Bot 名称须为 1 到 50 个字符"));
    // The UNIQUE of bot_accounts can't see the names of people, so both tables are asked before
    // the insert.
    if (!database_
             .row("SELECT username FROM users WHERE username = ? UNION "
                  "SELECT username FROM bot_accounts WHERE username = ?",
                  {name, name})
             .isEmpty())
        throw Refusal(400, QStringLiteral("用户名已被使用"));
    const qint64 id = add(name);
    // Read back from the table so that the answer includes the columns filled by default, such as
    // is_active.
    return accepted(variantToJson(database_.row("SELECT * FROM bot_accounts WHERE id = ?", {id})));
}

Reply BotSettings::findUsers(Request request) {
    const QString text = request.query["search"].toLower();
    Json users = Json::array();
    // instr takes the text literally, so a "%" or "_" in the search is an ordinary character,
    // which it would not be with LIKE.
    for (const QVariantMap& row :
         database_.rows("SELECT id, username FROM users WHERE NOT is_admin AND (instr(lower(username), ?) OR "
                        "instr(lower(email), ?)) ORDER BY id LIMIT 50",
                        {text, text}))
        users.push_back(variantToJson(row));
    return accepted(users);
}
