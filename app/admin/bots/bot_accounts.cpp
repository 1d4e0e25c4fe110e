#include "app/admin/bots/bot_accounts.h"

#include "platform/text/text_form.h"

std::optional<BotAccount> BotAccounts::accountIn(const Json& record) {
    bool isNumber = false;
    const qint64 id = textForm(valueAt(record, "id")).toLongLong(&isNumber);
    if (!isNumber)
        return std::nullopt;
    return BotAccount{id, textForm(valueAt(record, "username")), flagAt(record, "is_active")};
}

const BotAccount* BotAccounts::find(qint64 id) const {
    const auto found = std::ranges::find(all_, id, &BotAccount::id);
    return found == all_.end() ? nullptr : &*found;
}

void BotAccounts::show(const Json& records) {
    all_.clear();
    for (const Json& record : records)
        if (const auto account = accountIn(record); account && !find(account->id))
            all_.push_back(*account);
    emit changed();
}

void BotAccounts::add(const BotAccount& account) {
    if (find(account.id))
        return;
    all_.push_back(account);
    emit changed();
}
