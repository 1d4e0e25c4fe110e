/*
 * Answers a playback request for one episode of a room with an address, the chosen quality and the
 * four on offer. The caller has to be signed in and able to enter the room, and must name the
 * source it believes to be current.
 */
#include "service/drive_qualities.h"

#include <QJsonDocument>

namespace {

/// Clients write a room's lists as lists or as their text.
QJsonArray listOf(const QJsonValue& value) {
    // Text that is not a JSON array gives an empty list, and at() then yields an undefined value.
    return value.isString() ? QJsonDocument::fromJson(value.toString().toUtf8()).array() : value.toArray();
}

} // namespace

DriveQualities::DriveQualities(HttpServer& server, Sessions& sessions, Rooms& rooms)
    : sessions_(sessions)
    , rooms_(rooms) {
    server.route("POST", "/rooms/{}/quark/playback", this, &DriveQualities::playback);
}

Reply DriveQualities::playback(Request request) {
    const qint64 room = rooms_.enter(request.arguments[0], sessions_.user(request).id).roomId;
    const QJsonObject content = rooms_.content(room);
    const QJsonObject body = request.json();
    const int episode = body["episode"].toInt();
    // The room may have moved to another video since the client read it; a differing source is
    // refused with 409.
    if (listOf(content["base_url"]).at(episode) != body["source"])
        throw Refusal(409, QStringLiteral("视频来源已变化"));
    const QString wanted = body["quality"].toString();
    const QString quality = wanted == "follow" ? QStringLiteral("super") : wanted;
    const QString url = listOf(content["video_urls"]).at(episode)["url"].toString();
    QJsonArray offered;
    for (const char* one : {"4k", "super", "high", "normal"})
        offered.append(QJsonObject{{"resolution", one}});
    return QJsonObject{{"source", body["source"]},
                       {"url", url + "?quality=" + quality},
                       {"resolution", quality},
                       {"qualities", offered},
                       {"valid_for_seconds", 60}};
}
