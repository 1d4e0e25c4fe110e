/*
 * Sends what was decided in a sheet, either a report's new state or a ban. Both ways do nothing
 * while a request is under way, emit saved on success and show a snack bar on failure, so the
 * sheet can be tried again.
 */
#include "app/admin/reports/moderation_decision.h"

#include "app/core/notices.h"
#include "platform/text/url_text.h"

// A refusal with a reason shows only that reason, one without shows "封禁失败" alone, and a lost
// connection shows "封禁失败: " with its message.
QString banProblem(const QString& whatFailed, const Failure& failure) {
    const auto* refusal = dynamic_cast<const AdminRefusal*>(&failure);
    if (!refusal)
        return whatFailed + QStringLiteral(": ") + failure.message();
    return refusal->reason().isEmpty() ? whatFailed : refusal->reason();
}

Task<> ModerationDecision::updateReport(QString id, RoomReport::State state, QString note) {
    if (isSending())
        co_return;
    try {
        AdminRequest request{.path = QStringLiteral("/api/admin/reports/") + pathSegment(id),
                             .method = QStringLiteral("PUT"),
                             .body = Json{{"status", int(state)}, {"admin_note", note}}};
        co_await send(std::move(request));
        emit saved();
    } catch (const Failure& problem) {
        app<Notices>().showSnackBar(QStringLiteral("处理失败: ") + problem.message());
    }
}

Task<> ModerationDecision::banUser(qint64 userId, QString reason) {
    if (isSending())
        co_return;
    // The reason is part of the query, so an "&" in it must be encoded.
    AdminRequest request{.path =
                             QStringLiteral("/api/social/admin/reported-users/%1/ban?reason=").arg(userId) +
                             formValue(reason.trimmed()),
                         .method = QStringLiteral("POST")};
    try {
        co_await send(std::move(request));
        emit saved();
    } catch (const Failure& problem) {
        app<Notices>().showSnackBar(banProblem(QStringLiteral("封禁失败"), problem));
    }
}
