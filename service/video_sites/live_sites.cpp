/*
 * Answers room lookups for two live sites and feeds both from a single broadcast. The lookups
 * return addresses made by stream(), which all lead to /live/520, where watch() passes the viewer
 * to the shared LiveStream. A pause therefore silences the viewers of both sites at once.
 */
#include "service/video_sites/live_sites.h"

namespace {

const QString openRoom = QStringLiteral("520");

// The ending stands in the query and doesn't change the route, so ".flv" and ".m3u8" bring the
// same stream. An ending may add parameters: "&server=2" makes a second, different address.
QString stream(const Request& request, const char* ending) {
    return originOf(request) + "/live/520?stream=" + QLatin1String(ending);
}

} // namespace

LiveSites::LiveSites(HttpServer& server, Configuration& configuration) {
    configuration.addStandIn("bilibili_live", "/bilibili-live");
    configuration.addStandIn("douyin_live", "/douyin");
    configuration.addStandIn("douyin_webcast", "/douyin");
    configuration.addStandIn("douyin_short", "/douyin/short");
    server.route("GET", "/bilibili-live/room/v1/Room/playUrl", this, &LiveSites::bilibiliRoom);
    server.route("GET", "/douyin/webcast/room/reflow/info/", this, &LiveSites::douyinDetails);
    server.route("GET", "/douyin/webcast/room/web/enter/", this, &LiveSites::douyinRoom);
    server.route("GET", "/douyin/short/{...}", this, &LiveSites::douyinShortLink);
    server.route("GET", "/live/520", this, &LiveSites::watch);
    server.route("POST", "/live/pause", this, &LiveSites::pause);
}

Reply LiveSites::watch(Request) { return stream_.watch(); }

Reply LiveSites::pause(Request request) {
    // Missing seconds read as 0, which also ends a pause that is still running.
    stream_.pause(std::chrono::seconds(request.query["seconds"].toInt()));
    return QJsonObject();
}

Reply LiveSites::bilibiliRoom(Request request) {
    if (request.query.value("cid") != openRoom)
        return QJsonObject{{"code", 19002003}, {"message", QStringLiteral("房间信息不存在")}};
    const QJsonArray names{QJsonObject{{"qn", 10000}, {"desc", QStringLiteral("原画")}},
                           QJsonObject{{"qn", 250}, {"desc", QStringLiteral("超清")}}};
    const QJsonArray addresses{QJsonObject{{"url", stream(request, ".m3u8")}},
                               QJsonObject{{"url", stream(request, ".m3u8&server=2")}}};
    return QJsonObject{{"code", 0},
                       {"data", QJsonObject{{"current_qn", 10000},
                                            {"quality_description", names},
                                            {"accept_quality", QJsonArray{"4", "3"}},
                                            {"durl", addresses}}}};
}

// Gives no details for any room, so stream addresses for this site come from douyinRoom() alone.
Reply LiveSites::douyinDetails(Request) { return QJsonObject{{"data", QJsonValue()}}; }

Reply LiveSites::douyinRoom(Request request) {
    // A closed room is still listed with status 0, but as an empty object; callers have to look
    // for "stream_url".
    QJsonObject room;
    if (request.query.value("web_rid") == openRoom)
        room["stream_url"] =
            QJsonObject{{"flv_pull_url", QJsonObject{{"FULL_HD1", stream(request, ".flv")}}},
                        {"hls_pull_url_map", QJsonObject{{"FULL_HD1", stream(request, ".m3u8")}}}};
    return QJsonObject{{"status_code", 0}, {"data", QJsonObject{{"data", QJsonArray{room}}}}};
}

Reply LiveSites::douyinShortLink(Request) {
    Reply reply;
    reply.status = 302;
    // Names the public host, unlike the stream addresses, so that the room number can be read from
    // a genuine form of address.
    reply.headers.emplaceBack("Location", "https://live.douyin.com/520?from=share");
    return reply;
}
