/*
 * Posts a complaint about a room and tells the outcome in a snack bar. The sending flag goes up
 * before the request and comes down on success and failure alike, so a second submit in the
 * meantime does nothing, and the dialog closes only after status 200.
 */
#include "app/room/session/report_room_dialog.h"

#include "app/core/auth_session.h"
#include "app/core/notices.h"
#include "platform/text/log.h"

Task<> ReportRoomDialog::submitRoomReport(QString reason) {
    if (isSending_)
        co_return;
    setSending(true);
    const Finally done(this, [this] { setSending(false); });
    try {
        co_await send(reason.trimmed());
        app<Notices>().showSnackBar(QStringLiteral("举报成功，我们会尽快处理"));
        // The route is held weakly and may be gone by the time the reply is in.
        if (route_)
            route_->close();
    } catch (const Failure& error) {
        logLine(QStringLiteral("举报失败: ") + error.message());
        app<Notices>().showSnackBar(QStringLiteral("举报失败: ") + error.message());
    }
}

Task<> ReportRoomDialog::send(QString reason) {
    // A reason that is blank after trimming goes out as a fixed text.
    const Json body{{"room_code", roomCode_},
                    {"reason", reason.isEmpty() ? QStringLiteral("违规房间") : reason}};
    const HttpReply reply = co_await app<AuthSession>().sendAuthorized(QStringLiteral("/api/reports"),
                                                                       QStringLiteral("POST"), body);
    if (reply.status != 200)
        throw Failure(extractErrorDetail(reply, QStringLiteral("举报失败")));
}

void ReportRoomDialog::setSending(bool isSending) {
    isSending_ = isSending;
    emit isSendingChanged();
}
