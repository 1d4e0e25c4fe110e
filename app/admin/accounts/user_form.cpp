#include "app/admin/accounts/user_form.h"

#include "app/core/notices.h"
#include "platform/text/log.h"

namespace {

AdminRequest userChange(qint64 userId, const Json& changes, const QString& failure) {
    return {.path = QStringLiteral("/admin/users/%1").arg(userId),
            .method = QStringLiteral("PUT"),
            .body = changes,
            .statusText = failure};
}

} // namespace

AdminRequest activeChange(qint64 userId, const Json& changes) {
    logLine(QStringLiteral("发送请求: is_active=%1, ban_device=%2")
                .arg(jsonText(valueAt(changes, "is_active")), jsonText(flagAt(changes, "ban_device"))));
    return userChange(userId, changes, QStringLiteral("操作失败"));
}

void UserForm::rename(const QString& username, const QString& email) {
    sendNames({{"username", username}, {"email", email}});
}

Task<> UserForm::sendNames(Json names) {
    if (isSending())
        co_return;
    try {
        co_await send(userChange(qint64(userId_), names, QStringLiteral("更新失败")));
        emit saved();
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(QStringLiteral("错误: ") + failure.message());
    }
}

void UserForm::disable(bool bansDevice, const QString& reason) {
    Json changes{{"is_active", false}};
    if (bansDevice) {
        changes["ban_device"] = true;
        if (const QString given = reason.trimmed(); !given.isEmpty())
            changes["ban_reason"] = given;
    }
    sendDisabled(std::move(changes));
}

Task<> UserForm::sendDisabled(Json changes) {
    if (isSending())
        co_return;
    try {
        const Json record = co_await send(activeChange(qint64(userId_), changes));
        emit disabled(
            QVariantMap{{"record", jsonToVariant(record)}, {"bansDevice", changes.contains("ban_device")}});
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(QStringLiteral("错误: ") + failure.message());
    }
}
