/*
 * Makes a room out of the videos in one folder. The folder is scanned first, then the room is put
 * together with all found videos chosen, and the playing addresses are asked for only when the
 * room wants its video. Each step can end the run: no account, no sign-in, or a scan that finds
 * nothing or fails.
 */
#include "app/sources/webdav/webdav_rooms.h"

#include "app/core/auth_session.h"
#include "app/core/notices.h"
#include "app/room/making/source_room.h"
#include "app/sources/webdav/webdav_addresses.h"
#include "app/sources/webdav/webdav_files.h"
#include "app/sources/webdav/webdav_service.h"
#include "app/ui/overlays/run_cancellable.h"

namespace {

/// None after a failure, which the person has been told of.
Task<std::optional<std::vector<DavEntry>>> scanFolderVideos(AppContext& context, WebDavAccount account,
                                                            FolderForRoom folder) {
    const QString text = folder.name.isEmpty()
                             ? QStringLiteral("正在扫描文件夹中的视频文件...")
                             : QStringLiteral("正在扫描 \"%1\" 中的视频文件...").arg(folder.name);
    // Holds its own copies of the login and the path, and lists the folder directly instead of
    // through the service.
    const auto read = [&http = context.get<HttpClient>(), files = account.files(), path = folder.path](
                          CancelToken cancel) { return listWebDavFolder(http, files, path, cancel); };
    const Task<DavListing> reading = runCancellable(context.get<Navigator>(), text, read);
    auto& notices = context.get<Notices>();
    try {
        DavListing listing = co_await reading;
        std::vector<DavEntry> videos = videosForRoom(std::move(listing.entries));
        if (!videos.empty())
            co_return videos;
        notices.showSnackBar(folder.name.isEmpty()
                                 ? QStringLiteral("当前文件夹中没有找到视频文件")
                                 : QStringLiteral("文件夹 \"%1\" 中没有找到视频文件").arg(folder.name));
    } catch (const Failure& failure) {
        // A failed scan and an empty one both end as nullopt after their notice, so the caller
        // stops without another message.
        notices.showSnackBar(QStringLiteral("扫描视频文件失败: ") + failure.message());
    }
    co_return std::nullopt;
}

Task<std::optional<Json>> findAddresses(AppContext& context, WebDavAccount account,
                                        std::vector<DavEntry> videos) {
    const auto ask = [&service = context.get<WebDavService>(), account](DavEntry video) {
        return service.playAddress(account, video.path);
    };
    // The addresses are paired with the videos by index below, so they have to come back in the
    // order of the videos.
    const Task<std::vector<QString>> asking = inParallel(4, videos, ask);
    const std::vector<QString> addresses = co_await asking;
    Json episodes = Json::array();
    for (size_t index = 0; index < videos.size(); ++index)
        episodes.push_back({{"name", videos[index].name}, {"url", addresses[index]}});
    // The first address matches episode 0. front() needs at least one video in the list.
    co_return Json{{"video_url", addresses.front()},
                   {"video_urls", episodes},
                   {"current_episode", 0},
                   {"video_avatar", ""},
                   {"tag", "webdav"}};
}

} // namespace

Task<> createRoomFromFolder(AppContext& context, FolderForRoom folder) {
    const std::optional<WebDavAccount> account = context.get<WebDavService>().currentAccount();
    if (!account)
        co_return;
    if (!context.get<AuthSession>().isSignedIn())
        co_return context.get<Notices>().showSnackBar(QStringLiteral("请先登录账号"));
    const Task<std::optional<std::vector<DavEntry>>> scanning = scanFolderVideos(context, *account, folder);
    const std::optional<std::vector<DavEntry>> videos = co_await scanning;
    if (!videos)
        co_return;

    // "/films/new" gives "new". The root "/" gives an empty text and gets a fixed name instead.
    const QString ownName = folder.path.section('/', -1);
    SourceRoom room{.title = folder.name.isEmpty() ? QStringLiteral("创建房间")
                                                   : QStringLiteral("为 \"%1\" 创建房间").arg(folder.name),
                    .name = ownName.isEmpty() ? QStringLiteral("WebDAV根目录") : ownName,
                    .maySmallBePublic = true,
                    .secret = account->alistToken.isEmpty() ? secretOfServer : QString(),
                    .next = SourceRoom::Next::toast,
                    .toast = QStringLiteral("房间创建成功，房间码: %1"),
                    .toastButton = QStringLiteral("进入房间")};
    // A full list is taken for a cut one, so a folder with exactly 30 videos gets this line too.
    if (videos->size() == mostVideosInRoom)
        room.subtitle = QStringLiteral("最多30集：这里是文件夹里的前 30 个视频");
    for (const DavEntry& video : *videos) {
        // The size before the name is appended is the index of this video, so the order of these
        // lines matters. Every video starts out chosen.
        room.episodes.chosen.append(int(room.episodes.names.size()));
        room.episodes.names.append(video.name);
        room.episodes.details.append(formatSize(video.size));
    }
    // Keeps the account and the videos from the scan, so switching accounts meanwhile does not
    // change where the addresses come from. The context is held by reference and must outlive the
    // call.
    room.findVideo = [&context, account, videos](SourceRoom::Wishes wishes) {
        std::vector<DavEntry> chosen;
        // The numbers index the scanned videos, in the order the names were appended: 0 and 2 pick
        // the first and the third.
        for (const int episode : wishes.episodes)
            chosen.push_back((*videos)[size_t(episode)]);
        return findAddresses(context, *account, std::move(chosen));
    };
    const Task<std::optional<Json>> creating = createSourceRoom(context, std::move(room));
    co_await creating;
}
