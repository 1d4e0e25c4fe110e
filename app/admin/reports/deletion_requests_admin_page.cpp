/*
 * Lists the requests for deleting an account and sends the decision about one. approve and reject
 * lead to processRequest, which asks for confirmation, lets sendDecision post the choice, tells
 * the outcome and loads the list again. Loading and deciding share send, which puts the status of
 * a refusal into words. The order of the statuses list ties the service's names to
 * DeletionRequest::State in both directions.
 */
#include "app/admin/reports/deletion_requests_admin_page.h"

#include "app/core/notices.h"
#include "app/ui/overlays/operation_dialog.h"
#include "platform/text/date_text.h"
#include "platform/text/log.h"

namespace {

const QString requestsPath = QStringLiteral("/admin/deletion-requests");
/// How the service names the states, in their order; a decision has the same name.
const QStringList statuses{QStringLiteral("pending"), QStringLiteral("approve"), QStringLiteral("reject")};

} // namespace

DeletionRequest readDeletionRequest(const Json& record) {
    DeletionRequest request;
    request.id = QString::number(intAt(record, "id"));
    request.username = textAt(record, "username");
    request.email = textAt(record, "email");
    // The position in the list is the state: "approve" is at 1, which is Approved. A name that is
    // not listed gives -1 and becomes Unknown.
    const qsizetype state = statuses.indexOf(textAt(record, "status"));
    request.state = state < 0 ? DeletionRequest::Unknown : DeletionRequest::State(state);
    // Trimmed first, so that a reason of nothing but blanks also counts as not given.
    const QString reason = textAt(record, "reason").trimmed();
    request.reason = reason.isEmpty() ? QStringLiteral("未提供原因") : reason;
    request.requestTime = writtenMinute(textAt(record, "request_time"));
    request.processedTime = writtenMinute(textAt(record, "processed_time"));
    return request;
}

void DeletionRequestsAdminPage::setFilter(int filter) {
    if (filter == filter_)
        return;
    // Has to be set before the reset, because loadRequests reads it to build the query.
    filter_ = filter;
    emit filterChanged();
    requests_.reset();
}

// A refusal with status 500 and no reason becomes "服务器响应错误: 500"; a reason is added after a comma.
// Other failures pass through unchanged.
Task<Json> DeletionRequestsAdminPage::send(AdminRequest request) {
    try {
        Json reply = co_await sendAdminRequest(context(), std::move(request));
        co_return reply;
    } catch (const AdminRefusal& refusal) {
        QString text = QStringLiteral("服务器响应错误: %1").arg(refusal.status());
        if (!refusal.reason().isEmpty())
            text += QStringLiteral(", ") + refusal.reason();
        throw Failure(text);
    }
}

Task<PagedList<DeletionRequest>::Page> DeletionRequestsAdminPage::loadRequests() {
    AdminRequest request{.path = requestsPath};
    // Pending is 0 and asks for "?status=pending", while -1 asks without a query. Unknown has no
    // name in the list, so the filter must not go beyond Rejected.
    if (filter_ >= 0)
        request.path += QStringLiteral("?status=") + statuses[filter_];
    const Json reply = co_await send(std::move(request));
    PagedList<DeletionRequest>::Page page{.isLast = true};
    for (const Json& record : requiredList(reply))
        page.items.push_back(readDeletionRequest(record));
    co_return page;
}

// The id is taken by value, since the caller's record may be gone when the coroutine goes on after
// the question.
Task<> DeletionRequestsAdminPage::processRequest(QString id, DeletionRequest::State decision) {
    auto& notices = app<Notices>();
    const bool isApproved = decision == DeletionRequest::Approved;
    Notices::Question question{
        .title = isApproved ? QStringLiteral("确认通过") : QStringLiteral("确认拒绝"),
        .message = isApproved
                       ? QStringLiteral("通过后将删除用户账号，此操作不可撤销。确定要通过此注销申请吗？")
                       : QStringLiteral("确定要拒绝此注销申请吗？"),
        .confirmLabel = isApproved ? QStringLiteral("通过") : QStringLiteral("拒绝"),
        .isDestructive = isApproved};
    const bool isConfirmed = co_await notices.confirm(std::move(question));
    if (!isConfirmed)
        co_return;
    try {
        co_await sendDecision(id, decision);
    } catch (const Failure& problem) {
        co_return notices.showErrorToast(QStringLiteral("处理失败: ") + problem.message());
    }
    if (isApproved)
        notices.showSuccessToast(QStringLiteral("已通过注销申请"));
    else
        notices.showInfoToast(QStringLiteral("已拒绝注销申请"));
    // A decided request no longer belongs under the pending filter and leaves the list with this.
    requests_.refresh();
}

// Kept apart from processRequest so that progress goes out of scope before the outcome is shown,
// also when send throws.
Task<> DeletionRequestsAdminPage::sendDecision(QString id, DeletionRequest::State decision) {
    const OperationDialog progress(app<Navigator>(), decision == DeletionRequest::Approved
                                                         ? QStringLiteral("正在处理通过请求...")
                                                         : QStringLiteral("正在处理拒绝请求..."));
    const QString& action = statuses[decision];
    logLine(QStringLiteral("处理注销请求 %1: %2").arg(id, action));
    AdminRequest request{.path = QStringLiteral("%1/%2/process").arg(requestsPath, id),
                         .method = QStringLiteral("POST"),
                         .body = Json{{"action", action}}};
    co_await send(std::move(request));
}
