#include "app/room/reports/report_room_dialog.h"

#include "app/core/auth_session.h"
#include "app/core/notices.h"
#include "platform/text/log.h"

Task<> ReportRoomDialog::submitRoomReport() {
    if (isSending_)
        co_return;
    auto& notices = app<Notices>();
    const QString roomCode = roomCode_.trimmed();
    const QString given = reason_.trimmed();
    const QString reason = given.isEmpty() ? usualReason_ : given;
    if (roomCode.isEmpty())
        co_return notices.showSnackBar(QStringLiteral("请输入房间号"));
    if (reason.isEmpty())
        co_return notices.showSnackBar(QStringLiteral("请输入举报原因"));
    setSending(true);
    const Finally done(this, [this] { setSending(false); });
    try {
        co_await send(roomCode, reason);
        notices.showSnackBar(QStringLiteral("举报成功，我们会尽快处理"));
        emit sent();
    } catch (const Failure& error) {
        const QString said = QStringLiteral("举报失败: ") + error.message();
        logLine(said);
        notices.showSnackBar(said);
    }
}

Task<> ReportRoomDialog::send(QString roomCode, QString reason) {
    const Json body{{"room_code", roomCode}, {"reason", reason}};
    const HttpReply reply = co_await app<AuthSession>().sendAuthorized(QStringLiteral("/api/reports"),
                                                                       QStringLiteral("POST"), body);
    if (reply.status != 200)
        throw Failure(extractErrorDetail(reply, QStringLiteral("举报失败")));
}

void ReportRoomDialog::setSending(bool isSending) {
    isSending_ = isSending;
    emit isSendingChanged();
}
