/*
 * Serves one JSON document to clients from memory and keeps it, with a few single values, in a
 * table of keys and texts. The document is read from the table once, in the constructor; the
 * single values are read on every call of value(). An administrator's replacement goes to memory
 * and table and is then announced by edited, while change and moveMedia alter the copy in memory
 * alone.
 */
#include "service/content/configuration.h"

#include "service/accounts/admin_routes.h"

namespace {

// The row under this key holds the whole document. It is handled apart from the others: entries
// lists it from memory and setValue refuses it.
const QString mainKey = QStringLiteral("app_config");

/// A full client: everything on. Each switch stands where the administration writes it.
Json initialConfiguration() {
    return {{"features",
             {{"resource_hall", true},
              {"room", true},
              {"emby", true},
              {"profile", true},
              {"social", true},
              {"code_login", true},
              {"user_reviews", true},
              {"user_ranking", true},
              {"anime_search", true},
              {"pan_search", true},
              {"quark", true},
              {"webdav", true},
              {"bangumi_schedule", true},
              {"bilibili_parser", true},
              {"live_parser", true},
              {"video_parser", true},
              {"universal_spider", true},
              {"sticker_discover", true},
              {"video", true},
              {"promotion", "normal"},
              {"android",
               {{"voice_call", true},
                {"public_rooms", true},
                {"annual_report", true},
                {"announcements_enabled", true}}}}},
            {"maintenance_mode", false},
            {"watch_card_enabled", true}};
}

Json accepted() { return {{"code", 1}}; }

} // namespace

Configuration::Configuration(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database) {
    database_.table("configuration", {"config_key TEXT PRIMARY KEY", "config_value TEXT NOT NULL"});
    // OR IGNORE leaves a number that an administrator has set untouched at later starts; 10
    // applies just until then.
    database_.run("INSERT OR IGNORE INTO configuration VALUES ('points_per_check_in', '10')");
    // The fallback is not written to the table. Until an administrator saves a document, each
    // start takes the one built in above.
    published_ = parseJson(value("app_config")).value_or(initialConfiguration());
    server.route("GET", "/api/config", this, &Configuration::configuration);
    const AdminRoutes administration(server, sessions);
    administration.add("GET", "/api/admin/config", this, &Configuration::entries);
    administration.add("POST", "/api/admin/config", this, &Configuration::replace);
    administration.add("POST", "/api/admin/config/set", this, &Configuration::setValue);
}

QString Configuration::value(const char* key) const {
    // A key without a row gives an empty string.
    return database_.row("SELECT config_value FROM configuration WHERE config_key = ?", {key})["config_value"]
        .toString();
}

void Configuration::keep(const QString& key, const QString& value) {
    database_.run("INSERT OR REPLACE INTO configuration VALUES (?, ?)", {key, value});
}

void Configuration::moveMedia(const QString& oldOrigin, const QString& newOrigin) {
    // Works on the document as text and so reaches addresses at any depth. The slash ends the
    // origin: without it, one that ends in ":80" would also match the start of ":8080". Should the
    // result not parse, the document stays as it was.
    const QString moved = jsonText(published_).replace(oldOrigin + '/', newOrigin + '/');
    published_ = parseJson(moved).value_or(published_);
}

Reply Configuration::configuration(Request request) {
    Json hosts = Json::object();
    for (auto standIn = standIns_.begin(); standIn != standIns_.end(); ++standIn)
        hosts[standIn.key().toStdString()] = originOf(request) + standIn.value();
    Json all{{"hosts", hosts}};
    all.merge_patch(published_);
    return all;
}

Reply Configuration::entries(Request) {
    // Taken from memory, so it shows changes that were never stored. The query below skips the
    // stored row, which would otherwise list the key twice.
    Json entries = Json::array({{{"config_key", mainKey}, {"config_value", jsonText(published_)}}});
    for (const QVariantMap& row :
         database_.rows("SELECT * FROM configuration WHERE config_key <> ? ORDER BY config_key", {mainKey}))
        entries.push_back(
            {{"config_key", row["config_key"].toString()}, {"config_value", row["config_value"].toString()}});
    return Json{{"code", 1}, {"data", {{"configs", entries}}}};
}

Reply Configuration::replace(Request request) {
    // Replaces the document as a whole: members left out are gone, including those that came in
    // through change. The signal is sent last, so a listener can put such members back on top of
    // the new document.
    published_ = request.document();
    keep(mainKey, jsonText(published_));
    emit edited();
    return accepted();
}

Reply Configuration::setValue(Request request) {
    const Json entry = request.document();
    const QString key = textAt(entry, "key");
    const QString value = textAt(entry, "value");
    // Writing the document's row from here would leave published_ as it was and send no signal.
    if (key.isEmpty() || key == mainKey)
        throw Refusal(422, QStringLiteral("无法单独设置该配置"));
    bool isNumber = false;
    // toInt has to stand on the left, since it sets isNumber for the right side. "-1" fails the
    // first test; "ten" gives 0, passes it and fails the second; "0" is accepted.
    if (key == u"points_per_check_in" && (value.toInt(&isNumber) < 0 || !isNumber))
        throw Refusal(422, QStringLiteral("积分必须是不小于 0 的整数"));
    keep(key, value);
    return accepted();
}
