#include "app/admin/bots/bot_account_sheet.h"

#include "app/admin/bots/bot_accounts.h"
#include "app/admin/bots/bot_requests.h"
#include "app/core/notices.h"

void BotAccountSheet::setSaving(bool isSaving) {
    isSaving_ = isSaving;
    emit changed();
}

Task<> BotAccountSheet::create() {
    if (isSaving_ || !FormField::checkAll({&name_}))
        co_return;
    app<Notices>().dismissComplaint();
    setSaving(true);
    const Finally over(this, [this] { setSaving(false); });
    try {
        const Json body{{"username", name_.text().trimmed()}};
        const Json account =
            co_await askRoomBots(context(), QStringLiteral("/users"), QStringLiteral("POST"), body);
        if (!BotAccounts::accountIn(account))
            throw Failure(QStringLiteral("服务器没有返回有效的 Bot 用户信息"));
        emit created(jsonToVariant(account));
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(QStringLiteral("创建 Bot 失败：") + failure.message());
    }
}
