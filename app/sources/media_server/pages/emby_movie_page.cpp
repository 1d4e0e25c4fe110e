/*
 * Shows what a film's file holds and leads to the player or to a shared room. loadMore fills
 * playbackInfo_ and preselects the default streams; the stream lists and mediaLine are worked out
 * from that record on each read. play hands the record and the selection on, so the player need
 * not ask for them again.
 */
#include "app/sources/media_server/pages/emby_movie_page.h"

#include "app/sources/media_server/pages/media_rooms.h"
#include "platform/text/log.h"

Task<> EmbyMoviePage::loadMore() {
    const Task<Json> asking =
        provider().ask([id = itemId()](EmbyApi& api) { return api.getPlaybackInfo(id); });
    try {
        // Assigned only when the answer arrives. After a failure the record stays as it was, at
        // first an empty object, and the selections keep their values.
        playbackInfo_ = co_await asking;
        const Json& source = mediaSourceOf(playbackInfo_);
        selectedAudioIndex_ = int(defaultStream(source, "Audio"));
        selectedSubtitleIndex_ = int(defaultStream(source, "Subtitle"));
        emit changed();
    } catch (const Failure& failure) {
        // The player asks again.
        logLine(QStringLiteral("加载播放信息失败: ") + failure.message());
    }
}

QVariantList EmbyMoviePage::streams(const char* type) const {
    QVariantList list;
    const Json streams = streamsOf(mediaSourceOf(playbackInfo_), type);
    // "index" is the number the server gave the stream, not its place in this list, and the
    // selected indexes are compared in the same numbering.
    for (const Json& stream : streams)
        list.append(QVariantMap{{"index", int(intAt(stream, "Index"))}, {"name", streamName(stream)}});
    return list;
}

QString EmbyMoviePage::mediaLine() const {
    const Json& source = mediaSourceOf(playbackInfo_);
    QStringList parts{textAt(source, "Container").toUpper()};
    const Json streams = streamsOf(source, "Video");
    if (!streams.empty())
        parts.append(textAt(streams.front(), "DisplayTitle"));
    // Drops unknown parts so that no separator is left dangling: "mkv" without a video stream
    // gives just "MKV".
    parts.removeAll(QString());
    return parts.join(QStringLiteral(" · "));
}

void EmbyMoviePage::play() {
    app<Navigator>().show(QStringLiteral("EmbyPlayerPage"), {{"itemId", itemId()},
                                                             {"item", item()},
                                                             {"playbackInfo", jsonToVariant(playbackInfo_)},
                                                             {"audioIndex", selectedAudioIndex_},
                                                             {"subtitleIndex", selectedSubtitleIndex_}});
}

void EmbyMoviePage::openRoom() {
    const QString film = name().isEmpty() ? QStringLiteral("电影") : name();
    MediaForRoom media{.name = film, .posterId = itemId()};
    // A film goes into the room as a single episode carrying its own id and name.
    media.episodes.push_back({itemId(), film});
    createMediaRoom(context(), std::move(media));
}
