/*
 * Copies either the bare room code or the whole invitation to the clipboard and confirms it with a
 * notice.
 */
#include "app/room/making/room_created_dialog.h"

#include "app/core/notices.h"
#include "app/room/making/invitation.h"

#include <QClipboard>
#include <QGuiApplication>

Task<> RoomCreatedDialog::copyInvitation() {
    // The notice waits for this, so it appears only after the text is on the clipboard.
    co_await copyInviteMessage(context(), roomCode_);
    const QString said = QStringLiteral("邀请消息已复制，发给 TA 吧");
    if (isClassic_)
        app<Notices>().showSnackBar(said);
    else
        app<Notices>().showSuccessToast(said);
}

void RoomCreatedDialog::copyCode() {
    QGuiApplication::clipboard()->setText(roomCode_);
    app<Notices>().showSnackBar(inLanguage({"房间码已复制", "Room code copied"}));
}
