#include "app/admin/reports/moderation_decision.h"

#include "app/core/notices.h"
#include "platform/text/url_text.h"

void ModerationDecision::updateReport(const QString& id, RoomReport::State state, const QString& note) {
    send({.path = QStringLiteral("/api/admin/reports/") + id,
          .method = QStringLiteral("PUT"),
          .body = Json{{"status", int(state)}, {"admin_note", note}}},
         QStringLiteral("处理失败: "));
}

void ModerationDecision::banUser(qint64 userId, const QString& reason) {
    send({.path = QStringLiteral("/api/social/admin/reported-users/%1/ban?reason=").arg(userId) +
                  formValue(reason.trimmed()),
          .method = QStringLiteral("POST")},
         QStringLiteral("封禁失败: "));
}

Task<> ModerationDecision::send(AdminRequest request, QString failure) {
    if (isSending_)
        co_return;
    setSending(true);
    const Finally done(this, [this] { setSending(false); });
    try {
        co_await sendAdminRequest(context(), std::move(request));
        emit accepted();
    } catch (const Failure& problem) {
        app<Notices>().showSnackBar(failure + problem.message());
    }
}

void ModerationDecision::setSending(bool isSending) {
    isSending_ = isSending;
    emit isSendingChanged();
}
