/*
 * Checks a typed name and link, makes a room of them and shows how it went. linkTip() is the one
 * judge of the link: linkWarning() builds on its text and confirmLink() asks only where it is not
 * empty, so the note and the question agree. create() stops at the first thing that is missing or
 * refused and leaves the sheet open; after a success it asks to be closed and then shows the
 * dialog.
 */
#include "app/room/lobby/classic/create_room_sheet.h"

#include "app/core/notices.h"
#include "app/library/video_sites.h"
#include "app/room/making/room_creation.h"
#include "app/room/record/room_readers.h"
#include "platform/text/log.h"

// Made at the first call and kept, so the view and create() work on the same state.
RoomForm* CreateRoomSheet::form() {
    if (!form_)
        form_ = std::make_unique<RoomForm>(context(), RoomForm::Rules{.asksBeforePublic = true});
    return form_.get();
}

void CreateRoomSheet::setLink(const QString& link) {
    link_ = link;
    emit changed();
}

// Empty both for no link and for a direct one, so a caller that needs a link has to test for that
// itself, as create() does.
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

// True without a question when there is no tip; otherwise the person's answer decides.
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
    // A second press while the request is running ends here and makes no second room.
    if (form()->isSending())
        co_return;
    auto& notices = app<Notices>();
    if (form()->name().trimmed().isEmpty())
        co_return notices.showSnackBar(inLanguage({"请输入房间名称", "Enter room name"}));
    if (link_.isEmpty())
        co_return notices.showSnackBar(inLanguage({"请输入视频直链", "Enter video direct link"}));
    if (!form()->check())
        co_return;
    if (!co_await confirmLink())
        co_return;
    // The second key is sent as null, not left out.
    const Json video{{"video_url", link_}, {"video_avatar", Json()}};
    Json room;
    try {
        room = co_await form()->send(video, clientPlatformHeaders());
    } catch (const Failure& failure) {
        // closeRequested() is not emitted on this path, so name and link stay for another try.
        notices.showSnackBar(QStringLiteral("错误: ") + failure.message());
        co_return;
    }
    // Its record holds the address of the video, which may be a secret.
    logLine(QStringLiteral("创建房间成功: ") + roomText(room, "name"));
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
