#include "app/room/lobby/classic/create_room_sheet.h"

#include "app/core/app_config_provider.h"
#include "app/core/home_tabs.h"
#include "app/core/notices.h"
#include "app/library/video_sites.h"
#include "app/room/making/room_creation.h"
#include "app/room/record/room_api.h"
#include "app/room/lobby/room_order.h"
#include "app/room/record/room_readers.h"
#include "platform/text/log.h"

namespace {
/// Up to so many members a room is private.
constexpr int mostForPrivateOnly = 3;
} // namespace

void CreateRoomSheet::setLink(const QString& link) {
    link_ = link;
    emit changed();
}

void CreateRoomSheet::setMaxMembers(const QString& text) {
    maxMembers_ = text;
    if (isPrivateLocked())
        isPrivate_ = true;
    emit changed();
}

QString CreateRoomSheet::linkTip() const {
    if (link_.isEmpty() || isDirectVideoLink(link_))
        return {};
    return inLanguage(
        {"提示：请先在\"视频解析\"页面解析此链接获取直链",
         "Tip: Please parse this link in the \"Video Parsing\" page to get the direct link first"});
}

QString CreateRoomSheet::linkWarning() const {
    const QString tip = linkTip();
    if (tip.isEmpty())
        return {};
    const QString label = videoPlatformLabel(link_, app<LocaleNotifier>().isChinese());
    return inLanguage({"检测到%1链接", "%1 link detected"}).arg(label) + QStringLiteral("，") + tip;
}

bool CreateRoomSheet::isPrivateLocked() const {
    return isPublicAllowed() && maxMembers_.toInt() <= mostForPrivateOnly;
}

bool CreateRoomSheet::isPublicAllowed() const { return isPublicRoomsEnabled(app<AppConfigProvider>()); }

Task<> CreateRoomSheet::choosePrivate(bool isPrivate) {
    if (!isPrivate) {
        const bool isMeant = co_await confirmPublicRoom(app<Notices>());
        if (!isMeant)
            co_return;
    }
    isPrivate_ = isPrivate || isPrivateLocked();
    emit changed();
}

Task<bool> CreateRoomSheet::confirmLink() {
    if (linkTip().isEmpty())
        co_return true;
    Notices::Question question{.title = inLanguage({"非直链警告", "Non-direct Link Warning"}),
                               .message = inLanguage({"检测到您输入的不是视频直链，这会导致播放失败。\n\n建议"
                                                      "先使用视频解析功能获取直链。是否仍要继续？",
                                                      "Detected that your input is not a video direct link, "
                                                      "which will cause playback failure.\n\nIt is "
                                                      "recommended to use the video parsing function to get "
                                                      "the direct link first. Do you still want to "
                                                      "continue?"}),
                               .confirmLabel = inLanguage({"继续创建", "Continue Creating"})};
    co_return co_await app<Notices>().confirm(std::move(question));
}

Task<> CreateRoomSheet::create() {
    if (isCreating_)
        co_return;
    auto& notices = app<Notices>();
    if (name_.isEmpty())
        co_return notices.showSnackBar(inLanguage({"请输入房间名称", "Enter room name"}));
    if (link_.isEmpty())
        co_return notices.showSnackBar(inLanguage({"请输入视频直链", "Enter video direct link"}));
    if (!co_await confirmLink())
        co_return;
    const int limit = maxMembers_.toInt();
    const bool isPublic = isPublicAllowed() && !isPrivate_ && limit > mostForPrivateOnly;
    const NewRoom wanted{.name = name_, .videoUrl = link_, .isPrivate = !isPublic, .maxMembers = limit};
    isCreating_ = true;
    emit changed();
    Json room;
    try {
        room = co_await app<RoomApi>().createRoom(wanted.body(), clientPlatformHeaders());
    } catch (const Failure& failure) {
        notices.showSnackBar(QStringLiteral("错误: ") + failure.message());
        isCreating_ = false;
        emit changed();
        co_return;
    }
    // Its record holds the address of the video, which may be a secret.
    logLine(QStringLiteral("创建房间成功: ") + roomText(room, "name"));
    app<HomeTabs>().bumpRoomListRefreshToken();
    RoomCreatedTexts texts{
        .title = inLanguage({"房间创建成功", "Room Created Successfully"}),
        .message =
            inLanguage({"请记住您的房间码，其他用户需要此码才能加入您的房间",
                        "Please remember your room code, other users need this code to join your room"}),
        .isClassic = true,
        .hasMoreActions = true};
    // The form goes with its view, so nothing of this object may be needed afterwards.
    AppContext& client = context();
    emit closeRequested();
    showRoomCreatedDialog(client, room, std::move(texts));
}
