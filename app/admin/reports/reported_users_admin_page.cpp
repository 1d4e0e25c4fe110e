/*
 * Lists the people who were reported, and bans them or lifts a ban. A ban is decided in
 * BanUserSheet, which sends it itself, while lifting one is confirmed and sent here. Both end in
 * showBan, which changes the row at once, notes the ban in bannedIds_ and loads the list again.
 * loadReportedUsers consults that set, so a late answer of the service doesn't undo what is shown.
 */
#include "app/admin/reports/reported_users_admin_page.h"

#include "app/admin/console/admin_dialogs.h"
#include "app/admin/reports/moderation_decision.h"
#include "app/core/notices.h"
#include "platform/text/date_text.h"

namespace {

// Text that can't be read as a time, such as "昨天", is shown as it came; only empty text becomes
// "-".
QString reportTime(const QString& text) {
    if (text.isEmpty())
        return QStringLiteral("-");
    const QString time = preciseLocalTime(text);
    return time.isEmpty() ? text : time;
}

} // namespace

ReportedUser readReportedUser(const Json& record) {
    // Without is_active the person counts as banned, since the flag is then false.
    return {.userId = intAt(record, "user_id"),
            .name = textAt(record, "username", QStringLiteral("未知用户")),
            .reportCount = intAt(record, "report_count"),
            .lastReportTime = reportTime(textAt(record, "last_report_time")),
            .isBanned = !flagAt(record, "is_active")};
}

Task<PagedList<ReportedUser>::Page> ReportedUsersAdminPage::loadReportedUsers() {
    AdminRequest request{.path = QStringLiteral("/api/social/admin/reported-users")};
    Json reply;
    try {
        reply = co_await sendAdminRequest(context(), std::move(request));
    } catch (const AdminRefusal& refusal) {
        // Only 403 gets the text for those without the right; other refusals go on unchanged.
        if (refusal.status() == 403)
            throw Failure(noRight());
        throw;
    }
    PagedList<ReportedUser>::Page page{.isLast = true};
    for (const Json& record : requiredList(reply)) {
        ReportedUser user = readReportedUser(record);
        // Adds to what the service says: a person in bannedIds_ stays banned even if is_active is
        // still true.
        user.isBanned |= bannedIds_.contains(user.userId);
        page.items.push_back(std::move(user));
    }
    co_return page;
}

Task<> ReportedUsersAdminPage::banUser(ReportedUser user) {
    const QVariantMap arguments{{"userId", user.userId}, {"username", user.name}};
    const bool isBanned =
        co_await openAdminEditor(context(), "BanUserSheet", arguments, QStringLiteral("封禁成功"));
    if (isBanned)
        showBan(std::move(user), true);
}

Task<> ReportedUsersAdminPage::unbanUser(ReportedUser user) {
    auto& notices = app<Notices>();
    Notices::Question question{.title = QStringLiteral("取消封禁"),
                               .message = QStringLiteral("确定要取消封禁该用户吗？"),
                               .confirmLabel = QStringLiteral("确认")};
    const bool isConfirmed = co_await notices.confirm(std::move(question));
    if (!isConfirmed)
        co_return;
    AdminRequest request{.path = QStringLiteral("/api/social/admin/reported-users/%1/unban").arg(user.userId),
                         .method = QStringLiteral("POST")};
    try {
        co_await sendAdminRequest(context(), std::move(request));
        notices.showSnackBar(QStringLiteral("已取消封禁"));
        showBan(std::move(user), false);
    } catch (const Failure& problem) {
        notices.showSnackBar(banProblem(QStringLiteral("取消封禁失败"), problem));
    }
}

// The set has to change before the refresh, or a person let in again would be marked as banned by
// the next load.
void ReportedUsersAdminPage::showBan(ReportedUser user, bool isBanned) {
    if (isBanned)
        bannedIds_.insert(user.userId);
    else
        bannedIds_.remove(user.userId);
    user.isBanned = isBanned;
    users_.put(user);
    users_.refresh();
}
