/*
 * Turns videos of the drive into the JSON that a room plays, and either makes a new room of it or
 * extends one of the person's rooms. Both ways meet in playable(), which fetches addresses through
 * playInfos() and builds episodes, renewal sources, sub-titles and headers. The lists in that JSON
 * are matched by index, so a video without an address is dropped from all of them together.
 * needsSignIn_ carries news from the single fetches to the loop around them, and quality_
 * remembers the last choice for the next room.
 */
#include "app/sources/quark_browser/drive_rooms.h"

#include "app/core/auth_session.h"
#include "app/core/notices.h"
#include "app/room/making/import_bodies.h"
#include "app/room/making/room_import.h"
#include "app/room/making/source_room.h"
#include "app/room/record/room_api.h"
#include "app/room/record/room_playlist.h"
#include "app/room/record/room_readers.h"
#include "app/sources/quark/room_files.h"
#include "app/sources/quark_browser/series_subtitles.h"
#include "app/ui/overlays/run_cancellable.h"
#include "platform/text/url_text.h"

namespace {

QStringList idsOf(const std::vector<QuarkEntry>& videos) {
    QStringList ids;
    for (const QuarkEntry& video : videos)
        ids.append(video.fid());
    return ids;
}

// The suggestion wins unless it is blank; then the user's name makes the room's name, and without
// one a general name serves. Both are trimmed first.
QString roomNameFor(AppContext& context, const QString& suggested) {
    const QString user = context.get<AuthSession>().username().trimmed();
    if (!suggested.trimmed().isEmpty())
        return suggested.trimmed();
    return user.isEmpty() ? QStringLiteral("我的房间") : user + QStringLiteral("的房间");
}

/// A room asks for all its episodes with the same headers: those of another source would no longer play.
bool comesFromDriveAlone(const Json& body) {
    // base_url is itself JSON in a text. If it cannot be parsed the answer is false, while an
    // empty list passes, since no entry in it is foreign.
    const std::optional<Json> sources = parseJson(textAt(body, "base_url"));
    return sources && std::all_of(sources->begin(), sources->end(), [](const Json& source) {
               return source.is_string() && source.get<QString>().startsWith(QLatin1String("quark://"));
           });
}

} // namespace

Task<QuarkPlayInfo> DriveRooms::playInfo(QuarkEntry video, QString quality) {
    try {
        const QuarkPlayWish wish{.quality = quality, .mayBeCached = true};
        co_return co_await page_.context().get<QuarkDriveClient>().getPlayInfo(video.fid(), wish);
    } catch (const QuarkFailure& failure) {
        // Only ever raised here, since several fetches of one round share it: a later failure of
        // another kind must not wipe out the need to sign in. playInfos() lowers it before each
        // round.
        needsSignIn_ = needsSignIn_ || failure.kind() == QuarkFailure::Kind::signInNeeded;
        // Passed on, so that this video still counts as failed in its round.
        throw;
    }
}

Task<PartialResults<QuarkPlayInfo>> DriveRooms::playInfos(std::vector<QuarkEntry> videos, QString quality) {
    auto& navigator = page_.context().get<Navigator>();
    // One round fetches all the videos. If any of them needed a sign-in, the whole round is thrown
    // away and repeated afterwards, including those that had succeeded. Other failures do not
    // repeat it; they stay in leftOut for the caller.
    while (true) {
        needsSignIn_ = false;
        // The lambda only starts playInfo(), which holds its own copies of video and quality. Were
        // the lambda itself a coroutine, its captures would have to outlive every wait.
        const auto fetch = [this, quality](QuarkEntry video, CancelToken) {
            return playInfo(video, quality);
        };
        const auto fetching =
            runCancellable(navigator, processing(QStringLiteral("正在获取视频直链...")), 4, videos, fetch);
        PartialResults<QuarkPlayInfo> found = co_await fetching;
        if (!needsSignIn_)
            co_return found;
        page_.context().get<Notices>().showWarningToast(QStringLiteral("登录状态已失效，请重新登录"));
        const QVariant isSignedIn = co_await navigator.open("QuarkLoginPage");
        if (!isSignedIn.toBool())
            throw Cancelled();
    }
}

Task<Json> DriveRooms::playable(std::vector<QuarkEntry> videos, QString quality) {
    auto& drive = page_.context().get<QuarkDriveClient>();
    const Task<PartialResults<QuarkPlayInfo>> fetching = playInfos(videos, quality);
    const PartialResults<QuarkPlayInfo> found = co_await fetching;
    // From here on there is at least one result, which the uses of episodes[0] and results.front()
    // below rely on.
    if (found.results.empty())
        throw Failure(QStringLiteral("未能获取任何视频的播放链接"));
    if (!found.leftOut.empty()) {
        QStringList names;
        for (const auto& leftOut : found.leftOut)
            names.append(videos[leftOut.place].title());
        // At most three names are spelled out: with five left out, the toast gives the number 5,
        // three names and " 等".
        const QString more = names.size() > 3 ? QStringLiteral(" 等") : QString();
        page_.context().get<Notices>().showWarningToast(
            QStringLiteral("%1 个视频没有播放链接，未加入：%2%3")
                .arg(names.size())
                .arg(names.mid(0, 3).join(QStringLiteral("、")), more));
    }
    Json episodes = Json::array();
    Json sources = Json::array();
    std::vector<QuarkEntry> playing;
    for (size_t index = 0; index < found.results.size(); ++index) {
        // places leads from a result back to the video asked for. Episodes, sources and playing
        // grow together, so the same index means the same video in all three, even where some were
        // left out.
        const QuarkEntry& video = videos[found.places[index]];
        playing.push_back(video);
        episodes.push_back({{"name", video.name()}, {"url", found.results[index].url}});
        // Id and quality are escaped, since characters such as "&" would otherwise break the
        // address apart.
        sources.push_back(QStringLiteral("quark://personal/") + queryComponent(video.fid()) +
                          QStringLiteral("?resolution=") + queryComponent(quality));
    }
    const Task<Json> finding = subtitlesOfSeries(page_.context(), playing, sources);
    const Json subtitles = co_await finding;
    // The headers are worked out from the first address and serve all the episodes; they travel as
    // JSON in a text.
    const HttpHeaders allowed = drive.mediaHeaders(found.results.front().url);
    const Json headers{{"Cookie", allowed.value("Cookie")}, {"Referer", allowed.value("Referer")}};
    co_return Json{{"video_url", episodes[0]["url"]},
                   {"video_urls", episodes},
                   {"current_episode", 0},
                   {"video_avatar", ""},
                   {"video_name", episodes[0]["name"]},
                   {"tag", "quark"},
                   {"base_url", sources},
                   {"headers", jsonText(headers)},
                   {"subtitles", subtitles}};
}

Task<> DriveRooms::create(std::vector<QuarkEntry> videos, QString name) {
    SourceRoom room{.subtitle = QStringLiteral("将使用 %1 个视频").arg(videos.size()),
                    .name = roomNameFor(page_.context(), name),
                    .secret = secretOfDrive,
                    .extraView = QStringLiteral("QuarkRoomQuality"),
                    .extraArguments = {{"fids", idsOf(videos)}},
                    .extra = quality_};
    // Called with the person's wishes, so the addresses are fetched for the quality chosen there.
    // The videos are captured by value, since this may run after create() has handed the room on.
    room.findVideo = [this, videos](SourceRoom::Wishes wishes) -> Task<std::optional<Json>> {
        return findVideo(videos, wishes.extra.toString());
    };
    const Task<std::optional<Json>> making = createSourceRoom(page_.context(), std::move(room));
    const std::optional<Json> made = co_await making;
    // Without a room, nothing is announced.
    if (made)
        emit done();
}

Task<std::optional<Json>> DriveRooms::findVideo(std::vector<QuarkEntry> videos, QString quality) {
    // Kept even if the fetch fails, so the next room is offered with the same quality.
    quality_ = quality;
    const Json video = co_await playable(std::move(videos), quality);
    co_return video;
}

Task<> DriveRooms::add(QString roomCode, Json video, CancelToken cancel) {
    auto& api = page_.context().get<RoomApi>();
    // While the addresses were fetched, the room has gone on, or got another list.
    const Json room = co_await api.fetchRoom(roomCode);
    co_await mustOwnRoomFiles(page_.context().get<QuarkDriveClient>(), baseUrlsOf(valueAt(room, "base_url")));
    // The body joins the freshly read room with the new videos, so the check below covers the
    // episodes that were there before as well.
    const Json body = appendBody(room, video);
    if (!comesFromDriveAlone(body))
        throw Failure(QStringLiteral("未能生成夸克续期信息，请重新选择视频后再试"));
    // The last moment to stop with the room unchanged: after this the new list is sent.
    if (cancel.isCancelled())
        throw Cancelled();
    co_await api.importPlaylist(roomCode, body);
}

Task<> DriveRooms::append(std::vector<QuarkEntry> videos) {
    const std::optional<Json> rooms = co_await loadOwnRooms(page_.context());
    // No value ends the work without a word; an empty list means that there is no room yet, and
    // that is said.
    if (!rooms)
        co_return;
    auto& notices = page_.context().get<Notices>();
    if (rooms->empty())
        co_return notices.showSnackBar(QStringLiteral("您还没有创建过房间"));
    const QVariantMap arguments{
        {"rooms", jsonToVariant(*rooms)}, {"fids", idsOf(videos)}, {"initialQuality", quality_}};
    const QVariant answer = co_await page_.context().get<Navigator>().open("AppendToRoomSheet", arguments);
    const QVariantMap choice = answer.toMap();
    // A sheet closed without a choice gives an empty map.
    if (choice.isEmpty())
        co_return;
    quality_ = choice["quality"].toString();
    const QString roomCode = roomCodeOf(variantToJson(choice["room"]));
    try {
        const Json video = co_await playable(std::move(videos), quality_);
        const auto send = [this, roomCode, video](CancelToken cancel) {
            return add(roomCode, video, cancel);
        };
        const Task<> sending = runCancellable(page_.context().get<Navigator>(),
                                              processing(QStringLiteral("正在更新房间播放列表...")), send);
        co_await sending;
        // Counts what was really added, not what was chosen: of 12 videos with 2 left out, it says
        // 10.
        notices.showSuccessToast(QStringLiteral("已追加 %1 个视频").arg(video["video_urls"].size()));
        emit done();
    } catch (const Failure& failure) {
        notices.showErrorToast(QStringLiteral("导入失败: ") + failure.message());
    }
}
