/*
 * Builds the configuration that clients fetch from /api/config. Defaults are set in the
 * constructor, later changes are merged into them, and each request gets them laid over a fresh
 * list of hosts. That list depends on the request's Host header and is therefore not stored.
 */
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

Configuration::Configuration(HttpServer& server)
    : configuration_{
          {"features",
           QJsonObject{{"android", allFeatures()}, {"promotion", "normal"}, {"public_rooms", true}}},
          {"maintenance_mode", false},
          {"watch_card_enabled", true}} {
    server.route("GET", "/api/config", this, &Configuration::configuration);
}

Reply Configuration::configuration(Request request) {
    QJsonObject hosts;
    // Each path is put behind the host by which this client reached the service, so the result
    // fits whatever name and port it used.
    for (auto standIn = standIns_.begin(); standIn != standIns_.end(); ++standIn)
        hosts.insert(standIn.key(), "http://" + request.headers.value("host") + standIn.value());
    QJsonObject all{{"hosts", hosts}};
    // Merged second, so that a `hosts` object in the configuration overrides single entries and
    // keeps the rest.
    merge(all, configuration_);
    return all;
}

// {"features": {"promotion": null}} removes only `promotion` and leaves the other features alone.
// Arrays and plain values are replaced whole.
void Configuration::merge(QJsonObject& into, const QJsonObject& changes) {
    for (auto change = changes.begin(); change != changes.end(); ++change) {
        if (change->isNull()) {
            into.remove(change.key());
        } else if (change->isObject() && into[change.key()].isObject()) {
            // toObject gives a copy, so the merged object has to be put back.
            QJsonObject inner = into[change.key()].toObject();
            merge(inner, change->toObject());
            into[change.key()] = inner;
        } else {
            into[change.key()] = *change;
        }
    }
}
