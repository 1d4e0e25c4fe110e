#include "app/sources/webdav/webdav_account_store.h"

#include "platform/text/log.h"

#include <QUuid>

namespace {

const QString accountsKey = QStringLiteral("webdav_accounts");
const QString currentKey = QStringLiteral("webdav_last_account_id");

} // namespace

SavedWebDavAccounts WebDavAccountStore::load() {
    SavedWebDavAccounts saved;
    const std::optional<QString> text = secrets_.text(accountsKey);
    const std::optional<Json> records = text ? parseJson(*text) : std::nullopt;
    if (preferences_.contains(accountsKey) && !(records && records->is_array())) {
        logLine(QStringLiteral("解析多账号数据失败: 不是账号列表"));
        preferences_.setAside(accountsKey);
    }
    for (const Json& record : records.value_or(Json::array()))
        if (std::optional<WebDavAccount> account = WebDavAccount::fromMap(record))
            saved.accounts.push_back(std::move(*account));
        else
            logLine(QStringLiteral("解析多账号数据失败: 跳过一条记录"));
    if (saved.accounts.empty())
        if (const std::optional<WebDavAccount> single = singleAccount()) {
            saved.accounts.push_back(*single);
            save({saved.accounts, single->id});
        }
    if (saved.accounts.empty())
        return saved;
    const QString last = preferences_.text(currentKey).value_or(QString());
    const bool isKnown = std::ranges::find(saved.accounts, last, &WebDavAccount::id) != saved.accounts.end();
    saved.currentId = isKnown ? last : saved.accounts.front().id;
    return saved;
}

void WebDavAccountStore::save(const SavedWebDavAccounts& saved) {
    Json list = Json::array();
    for (const WebDavAccount& account : saved.accounts)
        list.push_back(account.toMap());
    secrets_.set(accountsKey, jsonText(list));
    if (!saved.currentId.isEmpty())
        preferences_.set(currentKey, saved.currentId);
}

std::optional<WebDavAccount> WebDavAccountStore::singleAccount() const {
    const auto server = preferences_.text("webdav_server");
    const auto username = preferences_.text("webdav_username");
    const auto password = preferences_.text("webdav_password");
    if (!server || !username || !password)
        return std::nullopt;
    return WebDavAccount{.id = QUuid::createUuid().toString(QUuid::WithoutBraces),
                         .name = QStringLiteral("默认账号"),
                         .server = *server,
                         .username = *username,
                         .password = *password,
                         .serverType =
                             serverKindOf(preferences_.text("server_type").value_or(QString())).type,
                         .alistToken = preferences_.text("alist_token").value_or(QString())};
}

Task<> WebDavAccountStore::forgetSingleAccount() {
    if (!preferences_.contains("webdav_server"))
        co_return;
    const Task<> saving = preferences_.saved();
    Preferences& preferences = preferences_;
    co_await saving;
    // Without a secret store they are not on disk; the next start needs the old record again.
    if (!preferences.contains(accountsKey))
        co_return;
    for (const char* key :
         {"webdav_server", "webdav_username", "webdav_password", "server_type", "alist_token"})
        preferences.remove(key);
}
