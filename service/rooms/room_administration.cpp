/*
 * Lets administrators find, change and delete rooms and read what was said in them. Rooms are
 * addressed by their numeric id, and no membership is asked for. Most of the work lies with the
 * rooms and the chat; change alone has to keep a room's address and its playlist in step before it
 * applies anything.
 */
#include "service/rooms/room_administration.h"

#include "service/accounts/admin_routes.h"

namespace {

// Text that is no number gives 0.
qint64 roomOf(const Request& request) { return request.arguments[0].toLongLong(); }

} // namespace

RoomAdministration::RoomAdministration(HttpServer& server, Sessions& sessions, Rooms& rooms, RoomChat& chat)
    : rooms_(rooms)
    , chat_(chat) {
    const AdminRoutes administration(server, sessions);
    administration.add("GET", "/admin/rooms/", this, &RoomAdministration::list);
    administration.add("GET", "/admin/rooms/search", this, &RoomAdministration::list);
    administration.add("PUT", "/admin/rooms/{}", this, &RoomAdministration::change);
    administration.add("DELETE", "/admin/rooms/{}", this, &RoomAdministration::remove);
    administration.add("GET", "/admin/rooms/{}/messages", this, &RoomAdministration::messages);
}

// Serves the full list and the search alike: without ?query= the text to find is empty.
Reply RoomAdministration::list(Request request) { return rooms_.find(request.query["query"]); }

Reply RoomAdministration::change(Request request) {
    const qint64 id = roomOf(request);
    QJsonObject changes = request.json();
    const QJsonObject content = rooms_.content(id);
    if (changes["video_url"] == content["video_url"]) {
        // Those who are watching need not hear of it.
        changes.remove("video_url");
    } else if (QJsonArray episodes = content["video_urls"].toArray(); !episodes.isEmpty()) {
        // The playlist is what plays.
        const int current = std::clamp(content["current_episode"].toInt(), 0, int(episodes.size()) - 1);
        QJsonObject episode = episodes[current].toObject();
        episode["url"] = changes["video_url"];
        // A separate sound belongs to the video it came with and would not fit the new one.
        episode.remove("audio_url");
        episodes[current] = episode;
        changes["video_urls"] = episodes;
    }
    rooms_.apply(id, changes);
    return QJsonObject{{"message", QStringLiteral("房间已更新")}};
}

Reply RoomAdministration::remove(Request request) {
    rooms_.erase(roomOf(request));
    return QJsonObject{{"message", QStringLiteral("房间已删除")}};
}

Reply RoomAdministration::messages(Request request) {
    QJsonArray messages;
    // A line whose content is not a string is shown as "[表情]"; an empty string stays empty. The
    // time changes its name from "timestamp" to "created_at".
    for (const QJsonValue& line : chat_.history(roomOf(request), RoomChat::mostLines))
        messages.append(QJsonObject{{"username", line["username"]},
                                    {"content", line["content"].toString(QStringLiteral("[表情]"))},
                                    {"created_at", line["timestamp"]}});
    return messages;
}
