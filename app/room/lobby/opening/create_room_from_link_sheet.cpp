/*
 * Makes a room of a name and a link that may be typed or pasted. The link is sorted into a direct
 * video, a page that another part of the client can open, or neither, and the notes follow from
 * that. submit() reports the first missing field, or asks to be closed and hands a trimmed copy to
 * a task that shows the sheet again if no room came of it.
 */
#include "app/room/lobby/opening/create_room_from_link_sheet.h"

#include "app/core/app_config_provider.h"
#include "app/core/navigator.h"
#include "app/core/notices.h"
#include "app/room/lobby/opening/pasted_links.h"
#include "app/room/making/room_creation.h"
#include "app/room/record/public_rooms.h"

#include <QClipboard>
#include <QGuiApplication>

namespace {

/// What was typed comes back when no room could be made of it.
Task<> createRoomOrAskAgain(AppContext& context, NewRoom room) {
    // The room is this task's own copy, so it is still there to fill the sheet again after the
    // wait.
    const Json created = co_await createRoomAndEnter(context, room);
    if (!created.is_null())
        co_return;
    // The keys are the sheet's property names, and isPrivate is turned back into isPublic. Setting
    // that property does not ask the question of choosePublic().
    const QVariantMap typed{{"name", room.name}, {"link", room.videoUrl}, {"isPublic", !room.isPrivate}};
    context.get<Navigator>().show("CreateRoomFromLinkSheet", typed);
}

} // namespace

bool CreateRoomFromLinkSheet::isDirectLink() const {
    return isDirectVideo(link_.trimmed(), app<VideoSources>());
}

// A direct video is ruled out first, because its destination would be this very sheet.
bool CreateRoomFromLinkSheet::needsParsing() const {
    return !isDirectLink() && canOpenPastedLink(context(), link_);
}

QString CreateRoomFromLinkSheet::linkNote() const {
    const bool isFine = link_.trimmed().isEmpty() || isDirectLink() || needsParsing();
    return isFine ? QString() : QStringLiteral("这不是视频直链，可能播放不了");
}

bool CreateRoomFromLinkSheet::isPublicAllowed() const {
    return isPublicRoomsEnabled(app<AppConfigProvider>());
}

void CreateRoomFromLinkSheet::paste() {
    const QString text = QGuiApplication::clipboard()->text().trimmed();
    // An empty clipboard leaves the link that is there.
    if (text.isEmpty())
        return;
    const auto found = extractShareLink(text);
    link_ = found ? found->url : text;
    emit changed();
}

Task<> CreateRoomFromLinkSheet::choosePublic(bool isPublic) {
    if (isPublic) {
        // Only the way to public is asked about. After a no, isPublic_ keeps its value and nothing
        // is emitted.
        const bool isMeant = co_await confirmPublicRoom(app<Notices>());
        if (!isMeant)
            co_return;
    }
    isPublic_ = isPublic;
    emit changed();
}

void CreateRoomFromLinkSheet::parseLink() {
    emit closeRequested();
    openPastedLink(context(), link_.trimmed());
}

void CreateRoomFromLinkSheet::submit() {
    // Trimmed before the tests, so a name of blanks counts as missing.
    const NewRoom room{.name = name_.trimmed(), .videoUrl = link_.trimmed(), .isPrivate = !isPublic_};
    if (room.name.isEmpty()) {
        app<Notices>().showWarningToast(QStringLiteral("给房间起个名字"));
        emit nameMissing();
        return;
    }
    if (room.videoUrl.isEmpty()) {
        app<Notices>().showWarningToast(QStringLiteral("填一个视频链接"));
        emit linkMissing();
        return;
    }
    emit closeRequested();
    createRoomOrAskAgain(context(), room);
}
