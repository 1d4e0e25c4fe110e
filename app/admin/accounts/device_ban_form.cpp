#include "app/admin/accounts/device_ban_form.h"

#include "app/core/notices.h"

QString DeviceBanForm::problem() const {
    return hasTried_ && deviceId_.trimmed().isEmpty() ? QStringLiteral("请输入设备ID") : QString();
}

Task<> DeviceBanForm::ban() {
    hasTried_ = true;
    emit edited();
    if (!problem().isEmpty() || isSending())
        co_return;
    const QString reason = reason_.trimmed();
    const Json ban{{"device_id", deviceId_.trimmed()},
                   {"reason", reason.isEmpty() ? QStringLiteral("违规行为") : reason}};
    AdminRequest request{
        .path = QStringLiteral("/api/admin/device/ban"), .method = QStringLiteral("POST"), .body = ban};
    try {
        const Json reply = co_await send(std::move(request));
        hasTried_ = false;
        deviceId_.clear();
        reason_.clear();
        emit edited();
        app<Notices>().showSnackBar(
            QStringLiteral("设备封禁成功！封禁了 %1 个用户").arg(intAt(reply, "banned_users_count")));
        emit saved();
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(QStringLiteral("封禁失败: ") + failure.message());
    }
}
