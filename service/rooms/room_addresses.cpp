/*
 * Replaces addresses in a room's playlist that no longer play. In renew the service finds the new
 * one itself, through the functions that others can set in the header; in take a member brings it.
 * Both change a copy of the playlist and hand it to save, which brings the room's current address
 * into line and applies everything at once. The replies are read from the room afterwards. A mark
 * "#renewed=SECONDS" at the end of an address tells when renew last dealt with it.
 */
#include "service/rooms/room_addresses.h"

#include <QDateTime>

RoomAddresses::RoomAddresses(HttpServer& server, Sessions& sessions, Rooms& rooms)
    : sessions_(sessions)
    , rooms_(rooms) {
    // The three paths share a handler, which reads the kind from the path's last part. A new path
    // has to keep the form refresh_KIND_url.
    for (const char* path :
         {"/rooms/{}/refresh_quark_url", "/rooms/{}/refresh_netdisk_url", "/rooms/{}/refresh_bilibili_url"})
        server.route("POST", path, this, &RoomAddresses::renew);
    server.route("POST", "/rooms/{}/update_bilibili_urls", this, &RoomAddresses::take);
}

Reply RoomAddresses::renew(Request request) {
    const qint64 room = rooms_.enter(request.arguments[0], sessions_.user(request).id).roomId;
    const QJsonObject content = rooms_.content(room);
    QJsonArray episodes = content["video_urls"].toArray();
    // A missing index, or one that is no number, counts as 0, the first episode.
    const int index = request.query["target_index"].toInt();
    if (index < 0 || index >= episodes.size())
        throw Refusal(404, QStringLiteral("没有这一集"));
    QJsonObject episode = episodes[index].toObject();
    const QString old = episode["url"].toString();
    // Without ?force=true an address that still plays is left alone. As hasRunOut says no until it
    // is set, only force renews before that.
    if (request.query["force"] != "true" && !hasRunOut(old))
        return QJsonObject{{"room", rooms_.record(room)}, {"refreshed", false}};
    const qint64 now = QDateTime::currentSecsSinceEpoch();
    // Everybody in the room asks at the same moment; one new address is enough for all of them.
    constexpr qint64 together = 3;
    // An address without a mark gives 0 here and is renewed. With a mark of 1000, a request at
    // 1002 finds it fresh and just gets what the room has; at 1004 it is renewed again.
    if (now - old.section("#renewed=", 1).toLongLong() > together) {
        const QString fresh = newAddress(content, index, request);
        // When nobody knows a new address, the old one stays, but its mark is cut off first so
        // that marks do not pile up: "a#renewed=1000" becomes "a#renewed=1004".
        episode["url"] =
            (fresh.isEmpty() ? old.section("#renewed=", 0, 0) : fresh) + "#renewed=" + QString::number(now);
        episodes[index] = episode;
        QJsonObject news{{"video_urls", episodes}};
        // The whole list comes back, with the unchanged ones too, because it replaces the room's.
        // It is empty only if the room has no sub-titles, and then they are left out of the news.
        if (const QJsonArray subtitles = renewedSubtitles(content, index, request); !subtitles.isEmpty())
            news["subtitles"] = subtitles;
        // From ".../refresh_quark_url" this takes "refresh_quark_url", and of that the part
        // between the underscores, "quark".
        save(room, news, request.path.section('/', -1).section('_', 1, 1));
    }
    const QJsonObject renewed = rooms_.record(room);
    return QJsonObject{{"room", renewed},
                       {"refreshed", true},
                       {"video_urls", renewed["video_urls"]},
                       {"video_url", renewed["video_url"]},
                       {"subtitles", renewed["subtitles"]}};
}

QJsonArray RoomAddresses::renewedSubtitles(const QJsonObject& content, int episode,
                                           const Request& request) const {
    QJsonArray subtitles = listOf(content["subtitles"]);
    const QString source = listOf(content["base_url"]).at(episode).toString();
    const QString address = listOf(content["video_urls"]).at(episode)["url"].toString();
    for (qsizetype index = 0; index < subtitles.size(); ++index) {
        QJsonObject subtitle = subtitles[index].toObject();
        const QString ownSource = subtitle["base_url"].toString();
        const QString ownAddress = subtitle["episode_url"].toString();
        // One that names no film is for all.
        const bool isOther =
            ownSource.isEmpty() ? !ownAddress.isEmpty() && ownAddress != address : ownSource != source;
        // Empty for those of another episode and for files without a known new address; both keep
        // the address they have.
        const QString fresh = isOther ? QString() : newFileAddress(subtitle["fid"].toString(), request);
        if (fresh.isEmpty())
            continue;
        subtitle["url"] = fresh;
        subtitles[index] = subtitle;
    }
    return subtitles;
}

Reply RoomAddresses::take(Request request) {
    const qint64 room = rooms_.enter(request.arguments[0], sessions_.user(request).id).roomId;
    const QJsonObject before = rooms_.content(room);
    QJsonArray episodes = listOf(before["video_urls"]);
    const QJsonObject body = request.json();
    const QJsonArray renewed = body["video_urls"].toArray();
    const QJsonArray places = body["target_indices"].toArray();
    // Older clients do not say what they have renewed.
    const QJsonArray sources = body["base_urls"].toArray();
    // The two lists go in pairs: the first address is for the first index, and so on.
    if (renewed.isEmpty() || renewed.size() != places.size())
        throw Refusal(422, QStringLiteral("集数不匹配"));
    for (qsizetype item = 0; item < places.size(); ++item) {
        // What is no number becomes -1 and not 0, which would be the first episode.
        const int index = places[item].toInt(-1);
        // The room may have got another list meanwhile.
        if (!sources.isEmpty() && listOf(before["base_url"]).at(index) != sources[item])
            continue;
        // Nothing is saved before the loop ends, so one index out of range refuses the whole
        // request, along with the addresses already put in.
        if (index < 0 || index >= episodes.size())
            throw Refusal(404, QStringLiteral("没有这一集"));
        // Only where it plays from: everything else is the owner's to say. A sound of its own belongs to the
        // video that it came with.
        QJsonObject episode = episodes[index].toObject();
        for (const char* key : {"url", "audio_url"}) {
            episode.remove(QLatin1String(key));
            if (const QJsonValue address = renewed[item][QLatin1String(key)]; address.isString())
                episode[QLatin1String(key)] = address;
        }
        episodes[index] = episode;
    }
    // If every item was passed over or brought nothing new, the room hears nothing; the reply
    // still shows what it has now.
    if (episodes != listOf(before["video_urls"]))
        save(room, {{"video_urls", episodes}}, "bilibili");
    const QJsonObject now = rooms_.record(room);
    return QJsonObject{{"success", true}, {"video_urls", now["video_urls"]}, {"video_url", now["video_url"]}};
}

// `news` must hold the complete playlist, as "video_url" is taken from it. If the current episode
// lies outside, say 5 in a list of 3, the first one's address is used.
void RoomAddresses::save(qint64 roomId, QJsonObject news, const QString& kind) {
    const int current = rooms_.content(roomId)["current_episode"].toInt();
    const QJsonArray episodes = news["video_urls"].toArray();
    news["video_url"] = episodes.at(current)["url"].toString(episodes.at(0)["url"].toString());
    news["last_url_update"] = timeText();
    rooms_.apply(roomId, news, kind + "_refresh");
}
