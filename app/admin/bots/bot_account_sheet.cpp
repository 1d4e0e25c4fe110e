#include "app/admin/bots/bot_account_sheet.h"

#include "app/admin/bots/bot_accounts.h"
#include "app/admin/bots/bot_requests.h"

Task<> BotAccountSheet::create() {
    if (isSaving_ || !FormField::checkAll({&name_}))
        co_return;
    isSaving_ = true;
    problem_.clear();
    emit changed();
    const Finally over(this, [this] {
        isSaving_ = false;
        emit changed();
    });
    try {
        const Json body{{"username", name_.text().trimmed()}};
        const Json account =
            co_await askRoomBots(context(), QStringLiteral("/users"), QStringLiteral("POST"), body);
        if (!BotAccounts::accountIn(account))
            throw Failure(QStringLiteral("服务器没有返回有效的 Bot 用户信息"));
        emit created(jsonToVariant(account));
    } catch (const Failure& failure) {
        problem_ = QStringLiteral("创建 Bot 失败：") + failure.message();
    }
}
