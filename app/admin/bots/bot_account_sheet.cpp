#include "app/admin/bots/bot_account_sheet.h"

#include "app/admin/bots/bot_accounts.h"
#include "app/admin/bots/bot_requests.h"

Task<> BotAccountSheet::create() {
    if (isSending() || !FormField::checkAll({&name_}))
        co_return;
    problem_.clear();
    emit changed();
    try {
        const Json body{{"username", name_.text().trimmed()}};
        const Json account =
            co_await sendAll(askRoomBots(context(), QStringLiteral("/users"), QStringLiteral("POST"), body));
        if (!BotAccounts::accountIn(account))
            throw Failure(QStringLiteral("服务器没有返回有效的 Bot 用户信息"));
        emit created(jsonToVariant(account));
    } catch (const Failure& failure) {
        problem_ = QStringLiteral("创建 Bot 失败：") + failure.message();
        emit changed();
    }
}
