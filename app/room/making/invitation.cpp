/*
 * Writes the invitation text for a room and puts it on the clipboard. The text changes with what
 * is at hand: the download line needs an address, and the last line needs an invite code.
 */
#include "app/room/making/invitation.h"

#include "app/core/app_config_provider.h"
#include "app/room/record/room_api.h"

#include <QClipboard>
#include <QGuiApplication>

QString composeInviteText(const QString& roomCode, const QString& inviteCode, const QString& downloadUrl) {
    QStringList lines{QStringLiteral("我在 Kivora 开了个放映厅等你 🎬"),
                      QStringLiteral("房间码：") + roomCode};
    lines.append(downloadUrl.isEmpty() ? QStringLiteral("打开 Kivora 输入房间码即可一起看")
                                       : QStringLiteral("下载 App 后输入房间码即可一起看：") + downloadUrl);
    if (!inviteCode.isEmpty())
        lines.append(QStringLiteral("注册时填我的邀请码 ") + inviteCode);
    return lines.join('\n').trimmed();
}

// The room code is taken by value because the coroutine waits before using it; the context has to
// outlive that wait.
Task<> copyInviteMessage(AppContext& context, QString roomCode) {
    // Without a code the empty string makes composeInviteText() leave out its line, so the message
    // is copied all the same.
    const auto inviteCode = co_await context.get<RoomApi>().fetchInvitationCode();
    const QString address = context.get<AppConfigProvider>().value("app_download_url").toString();
    QGuiApplication::clipboard()->setText(
        composeInviteText(roomCode, inviteCode.value_or(QString()), address));
}
