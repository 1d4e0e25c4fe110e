#include "service/configuration.h"

namespace {

/// A full client: everything on.
QJsonObject allFeatures() {
    QJsonObject features;
    for (const char* name : {"resource_hall",
                             "room",
                             "emby",
                             "profile",
                             "social",
                             "public_rooms",
                             "voice_call",
                             "code_login",
                             "user_reviews",
                             "user_ranking",
                             "annual_report",
                             "anime_search",
                             "pan_search",
                             "quark",
                             "webdav",
                             "bangumi_schedule",
                             "bilibili_parser",
                             "live_parser",
                             "video_parser",
                             "universal_spider",
                             "sticker_discover",
                             "video_player",
                             "announcements_enabled"})
        features.insert(QLatin1String(name), true);
    return features;
}

} // namespace

Configuration::Configuration(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database)
    , sessions_(sessions)
    , configuration_{
          {"features",
           QJsonObject{{"android", allFeatures()}, {"promotion", "normal"}, {"public_rooms", true}}},
          {"maintenance_mode", false},
          {"watch_card_enabled", true}} {
    database_.table("usage_records", {"id INTEGER PRIMARY KEY", "user_id INTEGER NOT NULL",
                                      "report TEXT NOT NULL", "created_at TEXT NOT NULL"});
    server.route("GET", "/api/config", this, &Configuration::configuration);
    server.route("POST", "/api/usage/record", this, &Configuration::recordUsage);
}

Reply Configuration::configuration(Request request) {
    QJsonObject hosts;
    for (auto standIn = standIns_.begin(); standIn != standIns_.end(); ++standIn)
        hosts.insert(standIn.key(), "http://" + request.headers.value("host") + standIn.value());
    QJsonObject all{{"hosts", hosts}};
    merge(all, configuration_);
    return all;
}

Reply Configuration::recordUsage(Request request) {
    const User user = sessions_.user(request);
    request.json();
    database_.run("INSERT INTO usage_records (user_id, report, created_at) VALUES (?, ?, ?)",
                  {user.id, QString::fromUtf8(request.body), timeText()});
    return QJsonObject{{"message", QStringLiteral("记录成功")}};
}

void Configuration::merge(QJsonObject& into, const QJsonObject& changes) {
    for (auto change = changes.begin(); change != changes.end(); ++change) {
        if (change->isNull()) {
            into.remove(change.key());
        } else if (change->isObject() && into[change.key()].isObject()) {
            QJsonObject inner = into[change.key()].toObject();
            merge(inner, change->toObject());
            into[change.key()] = inner;
        } else {
            into[change.key()] = *change;
        }
    }
}
