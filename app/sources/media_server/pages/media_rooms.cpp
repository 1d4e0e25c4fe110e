/*
 * Turns episodes of a media server into the description from which a room is made. `roomVideoOf`
 * asks for a stream address and subtitles per episode, drops what cannot be played and throws when
 * nothing remains. `collect` wraps it in a progress dialog and turns that failure into a message,
 * so both public functions simply stop when they get nothing. Creating a room can change over to
 * importing, which collects again with the longer list of episodes.
 */
#include "app/sources/media_server/pages/media_rooms.h"

#include "app/core/notices.h"
#include "app/room/making/room_entry.h"
#include "app/room/making/room_import.h"
#include "app/room/making/source_room.h"
#include "platform/text/log.h"

namespace {

/// An entry with its "subtitles"; null when the server has nothing to play.
Task<Json> playableEntry(EmbyProvider& provider, MediaForRoom::Episode episode) {
    const Task<Json> asking =
        provider.ask([id = episode.id](EmbyApi& api) { return api.getPlaybackInfo(id); });
    try {
        const Json info = co_await asking;
        const Json& source = mediaSourceOf(info);
        // Null stands for an episode without a source; `roomVideoOf` skips it.
        if (source.is_null())
            co_return Json();
        const Json url = co_await provider.getStreamUrl(episode.id, source);
        Json subtitles = subtitlesOf(provider.addresses(), episode.id, source);
        for (Json& subtitle : subtitles) {
            // The subtitles of all episodes end up in one list, so each carries the address of the
            // video it belongs to.
            subtitle.erase("language");
            subtitle["episode_url"] = url;
        }
        co_return Json{{"name", episode.name}, {"url", url}, {"subtitles", subtitles}};
    } catch (const Failure& failure) {
        logLine(QStringLiteral("获取剧集流URL失败: ") + failure.message());
    }
    // Reached after a failure as well: one broken episode costs only itself, not the room.
    co_return Json();
}

/// None after a failure, which the person has been told of.
Task<std::optional<Json>> collect(AppContext& context, MediaForRoom media) {
    try {
        Task<Json> collecting = roomVideoOf(context.get<EmbyProvider>(), media);
        Json video = co_await runWithProgressDialog(context, media.waitingText, std::move(collecting));
        co_return video;
    } catch (const Failure& failure) {
        context.get<Notices>().showSnackBar(failure.message());
    }
    co_return std::nullopt;
}

} // namespace

Task<Json> roomVideoOf(EmbyProvider& provider, MediaForRoom media) {
    // One after the other: the server may stand at somebody's home.
    std::vector<Json> found;
    for (const MediaForRoom::Episode& episode : media.episodes)
        found.push_back(co_await playableEntry(provider, episode));
    Json entries = Json::array();
    Json subtitles = Json::array();
    int current = 0;
    // `found` has one element per episode, null ones included, so the same index fits both lists.
    for (size_t index = 0; index < found.size(); ++index) {
        if (found[index].is_null())
            continue;
        // Counts among the entries kept, not among the episodes. With three episodes, the second
        // unplayable and the third wanted, `entries` holds one element at index 2, so `current`
        // becomes 1. If the wanted one is itself skipped, it stays 0.
        if (media.episodes[index].id == media.currentId)
            current = int(entries.size());
        entries.push_back({{"name", found[index]["name"]}, {"url", found[index]["url"]}});
        for (const Json& subtitle : found[index]["subtitles"])
            subtitles.push_back(subtitle);
    }
    // Must come before the next access, which needs at least one entry.
    if (entries.empty())
        throw Failure(QStringLiteral("还没拿到可播放的直链，稍后再试"));
    const Json playing = entries[size_t(current)]["url"];
    co_return Json{{"video_url", playing},
                   {"video_urls", entries},
                   {"video_avatar", withoutAccessKey(provider.addresses().poster(media.posterId))},
                   {"video_name", media.name},
                   {"current_episode", current},
                   {"tag", "emby"},
                   {"subtitles", subtitles.empty() ? Json() : subtitles}};
}

Task<> createMediaRoom(AppContext& context, MediaForRoom media) {
    const std::optional<Json> video = co_await collect(context, media);
    if (!video)
        co_return;
    // The playable videos, which may be fewer than were chosen.
    const size_t count = (*video)["video_urls"].size();
    const QString advice = QStringLiteral("请确保片源流畅播放再创建房间，不然可能会更加卡顿哦");
    SourceRoom room{.title = QStringLiteral("创建新房间"),
                    .name = media.name,
                    .secret = QStringLiteral("这个服务器的访问密钥"),
                    .note = count > 1 ? QStringLiteral("房间将包含 %1 个视频\n").arg(count) + advice : advice,
                    .video = *video};
    // Holds its own copy of `media`, since it may run long after the caller's is gone; `context`
    // is only referred to and has to outlive it.
    room.importInstead = [&context, media] { return importMediaToRoom(context, media); };
    co_await createSourceRoom(context, std::move(room));
}

Task<> importMediaToRoom(AppContext& context, MediaForRoom media) {
    // An existing room gets the full list where there is one; creating uses the shorter
    // `episodes`.
    if (!media.allEpisodes.empty())
        media.episodes = media.allEpisodes;
    const std::optional<Json> video = co_await collect(context, media);
    if (!video)
        co_return;
    ImportToRoomRequest request{.title = media.name, .tag = QStringLiteral("emby"), .allowAppend = false};
    request.editorEntries = (*video)["video_urls"];
    request.subtitles = (*video)["subtitles"];
    // The payload is the same whatever the mode, and is already there, so nothing is asked of the
    // server again.
    request.buildPayload = [video](RoomImportMode) { return readyTask(video); };
    co_await importToRoom(context, std::move(request));
}
