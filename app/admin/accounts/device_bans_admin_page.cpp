#include "app/admin/accounts/device_bans_admin_page.h"

#include "app/admin/console/admin_dialogs.h"
#include "app/admin/console/admin_request.h"
#include "app/core/notices.h"
#include "platform/text/date_text.h"

namespace {

/// A text that is no time is shown as it is.
QString timeAt(const Json& record, const char* key) {
    const QString text = textAt(record, key);
    const QString time = writtenMinute(text);
    return time.isEmpty() ? text : time;
}

} // namespace

DeviceBan readDeviceBan(const Json& record) {
    DeviceBan ban;
    ban.deviceId = textAt(record, "device_id");
    ban.reason = textAt(record, "reason");
    ban.bannedAt = timeAt(record, "banned_at");
    if (ban.bannedAt.isEmpty())
        ban.bannedAt = QStringLiteral("未知");
    ban.expiresAt = timeAt(record, "expires_at");
    ban.affectedUsers = intAt(record, "affected_users_count");
    return ban;
}

Task<DeviceBansAdminPage::Bans::Page> DeviceBansAdminPage::loadBans() {
    const int page = pager_.wantedPage();
    const AdminRequest request{.path =
                                   QStringLiteral("/api/admin/device/bans?page=%1&page_size=20").arg(page),
                               .refusedText = QStringLiteral("加载数据失败: ")};
    Task<Json> asking = pager_.newest(sendAdminRequest(context(), request));
    const Json reply = co_await asking;
    Bans::Page loaded{.isLast = true};
    for (const Json& record : requiredList(reply, "data"))
        loaded.items.push_back(readDeviceBan(record));
    pager_.arriveAt(page, intAt(objectAt(reply, "pagination"), "total_pages", 1));
    co_return loaded;
}

Task<> DeviceBansAdminPage::ban(DeviceBanForm* form) {
    const QVariantMap arguments{{"form", QVariant::fromValue(form)}};
    const bool isBanned = co_await openAdminEditor(context(), "BanDeviceSheet", arguments, {});
    if (isBanned)
        reload();
}

Task<> DeviceBansAdminPage::unbanDevice(QString deviceId) {
    Notices::Question question{.title = QStringLiteral("确认解封"),
                               .message = QStringLiteral("确定要解封设备 %1 吗？").arg(deviceId),
                               .confirmLabel = QStringLiteral("确认解封")};
    const bool isConfirmed = co_await app<Notices>().confirm(std::move(question));
    if (!isConfirmed)
        co_return;
    try {
        const Json device{{"device_id", deviceId}};
        const AdminRequest request{.path = QStringLiteral("/api/admin/device/unban"),
                                   .method = QStringLiteral("POST"),
                                   .body = device};
        co_await sendAdminRequest(context(), request);
        app<Notices>().showSnackBar(QStringLiteral("设备解封成功！"));
        reload();
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(QStringLiteral("解封失败: ") + failure.message());
    }
}
