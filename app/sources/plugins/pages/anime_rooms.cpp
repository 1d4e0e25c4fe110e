/*
 * Hands an anime's episodes to the room code and turns their pages into video addresses when
 * asked. Creating and importing each pass a callback that ends in resolveEpisodes(), which runs
 * findVideo() on the pages with one shared SeriesSearch. Because the retry state lives there, what
 * one page met affects how long the next is waited for. Pages without a video are left out and
 * counted, and the places of the others are kept so that the starting episode can be found again.
 */
#include "app/sources/plugins/pages/anime_rooms.h"

#include "app/core/notices.h"
#include "app/room/making/room_import.h"
#include "app/room/making/source_room.h"
#include "app/ui/overlays/run_cancellable.h"
#include "app/web_pages/video_sniff_session.h"
#include "platform/clock/retries.h"
#include "platform/web_view/media_address.h"

namespace {

const QString tag = QStringLiteral("anime");
constexpr auto patience = 15s;

/// What searches the pages of a series, one after the other.
struct SeriesSearch {
    Clock& clock;
    // Beside that of the page, so that what plays is not disturbed.
    VideoSniffSession session{clock};
    // Both begin anew with each video that is found: a site that is gone, or has none, is waited for only
    // once.
    Retries retries{14s};
    bool hasTimedOut = false;
};

// Gives a page's video address, or an empty string for an empty page. Each call holds the shared
// search, so the session outlives a search in progress.
Task<QString> findVideo(std::shared_ptr<SeriesSearch> search, AnimeEpisodes anime, Json episode,
                        CancelToken cancel) {
    const QString page = textAt(episode, "url");
    if (page == anime.currentPage && !anime.currentVideo.isEmpty())
        co_return anime.currentVideo;
    if (page.isEmpty() || isDirectVideoUrl(page))
        co_return page;
    cancel.whenCancelled(&search->session, [session = &search->session] { session->dispose(); });
    // The pause sits in the loop header because co_await is not allowed inside a catch handler. It
    // runs after an exception that was not thrown on.
    for (;; co_await search->retries.pause(search->clock, cancel))
        try {
            const Task<VideoSniffResult> searching = search->session.sniff(page, patience);
            const VideoSniffResult found = co_await searching;
            search->retries.startOver();
            search->hasTimedOut = false;
            co_return normalizeMediaUrl(found.url);
        } catch (const VideoSourceParseTimeout&) {
            // exchange() returns the old flag, so a first timeout is retried and a second, with no
            // video found in between, is thrown. If page A times out twice, at 15 s each, it
            // fails; page B then fails at its first timeout.
            if (std::exchange(search->hasTimedOut, true))
                throw;
        } catch (const Failure&) {
            // The 14 s are shared too: once they are used up, a further page is given up at its
            // first failure.
            if (search->retries.areOver())
                throw;
        }
}

/// Entries with the addresses of videos, and the places that they had among the pages.
struct PlayableEpisodes {
    Json entries = Json::array();
    std::vector<size_t> places;
    int failedCount = 0;
};

Task<PlayableEpisodes> resolveEpisodes(AppContext& context, AnimeEpisodes anime, Json episodes) {
    const auto search = std::make_shared<SeriesSearch>(context.get<Clock>());
    const auto find = [search, anime](Json episode, CancelToken cancel) {
        return findVideo(search, anime, std::move(episode), std::move(cancel));
    };
    const OperationText text(QStringLiteral("正在解析播放地址"),
                             QStringLiteral("首次导入整部剧集需要逐集解析，请耐心等待"));
    const std::vector<Json> pages(episodes.begin(), episodes.end());
    const auto finding = runCancellable(context.get<Navigator>(), text, 1, pages, find);
    const PartialResults<QString> found = co_await finding;

    PlayableEpisodes playable;
    for (size_t index = 0; index < found.results.size(); ++index) {
        if (found.results[index].isEmpty())
            continue;
        // Results and places run side by side: if page 1 of pages 0 to 2 is left out, the places
        // are 0 and 2, which lead back to the right names.
        const size_t place = found.places[index];
        playable.entries.push_back({{"name", textAt(pages[place], "name")}, {"url", found.results[index]}});
        playable.places.push_back(place);
    }
    for (const auto& leftOut : found.leftOut)
        anime.log(QStringLiteral("⚠️ 解析「%1」失败，已跳过: %2")
                      .arg(textAt(pages[leftOut.place], "name"), leftOut.reason));
    // Counts both kinds of loss: of 5 pages with one left out and one empty result, 3 are playable
    // and 2 failed.
    playable.failedCount = int(pages.size() - playable.places.size());
    co_return playable;
}

Task<std::optional<Json>> findRoomVideo(AppContext& context, AnimeEpisodes anime, QList<int> chosen) {
    Json pages = Json::array();
    for (const int episode : chosen)
        pages.push_back(anime.episodes[size_t(episode)]);
    const Task<PlayableEpisodes> resolving = resolveEpisodes(context, anime, std::move(pages));
    const PlayableEpisodes playable = co_await resolving;
    auto& notices = context.get<Notices>();
    if (playable.entries.empty()) {
        notices.showSnackBar(QStringLiteral("所有集数解析失败，无法创建房间"));
        co_return std::nullopt;
    }
    if (playable.failedCount > 0)
        notices.showSnackBar(QStringLiteral("%1 集解析失败，已跳过").arg(playable.failedCount));
    // Places count within chosen, not within all episodes. With chosen {2, 4, 5} and current 4,
    // the place sought is 1: places {0, 1} give start 1, while {0, 2} give 0. A current episode
    // that was not chosen gives -1, which as size_t matches no place and also starts at 0.
    const auto current = std::ranges::find(playable.places, size_t(chosen.indexOf(anime.current)));
    const size_t start = current == playable.places.end() ? 0 : size_t(current - playable.places.begin());
    co_return Json{{"video_url", playable.entries[start]["url"]},
                   {"video_urls", playable.entries},
                   {"tag", tag},
                   {"current_episode", start},
                   {"video_avatar", ""}};
}

Task<std::optional<ResolvedEpisodes>> resolveForImport(AppContext& context, AnimeEpisodes anime,
                                                       Json episodes) {
    const Task<PlayableEpisodes> resolving = resolveEpisodes(context, std::move(anime), std::move(episodes));
    const PlayableEpisodes playable = co_await resolving;
    // Shows no notice, unlike findRoomVideo(); the failure count goes to the caller, even when
    // nothing is playable.
    co_return ResolvedEpisodes{playable.entries, playable.failedCount};
}

} // namespace

Task<> createRoomFromAnime(AppContext& context, AnimeEpisodes anime) {
    SourceRoom room{.title = QStringLiteral("创建观影房间"),
                    .name = anime.title,
                    .asksForLimit = false,
                    .maySmallBePublic = true};
    for (const Json& episode : anime.episodes)
        room.episodes.names.append(textAt(episode, "name"));
    room.episodes.current = anime.current;
    // Keeps its own copy of anime for when the episodes are chosen; context is held by reference
    // and must still be alive then.
    room.findVideo = [&context, anime](SourceRoom::Wishes wishes) {
        return findRoomVideo(context, anime, wishes.episodes);
    };
    const Task<std::optional<Json>> creating = createSourceRoom(context, std::move(room));
    co_await creating;
}

Task<> importAnimeToRoom(AppContext& context, AnimeEpisodes anime) {
    // Without a current episode the title stands alone, and the import starts at index 0.
    const QString episode =
        anime.current < 0 ? QString() : textAt(anime.episodes[size_t(anime.current)], "name");
    ImportToRoomRequest request{.videoUrl = anime.currentVideo,
                                .title = episode.isEmpty() ? anime.title : anime.title + " - " + episode,
                                .tag = tag,
                                .episodes = anime.episodes,
                                .startIndex = std::max(0, anime.current)};
    request.resolveEpisodes = [&context, anime](Json episodes) {
        return resolveForImport(context, anime, std::move(episodes));
    };
    const Task<std::optional<Json>> importing = importToRoom(context, std::move(request));
    co_await importing;
}
