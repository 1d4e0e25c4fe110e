#include "app/sources/media_server/emby_account_store.h"

#include "platform/text/log.h"

#include <QUuid>

namespace {

const QString listKey = QStringLiteral("emby_accounts");
const QString currentKey = QStringLiteral("emby_current_account_id");

QString passwordKey(const QString& id) { return QStringLiteral("emby_account_password_") + id; }

std::optional<EmbyAccount> parseAccount(const Json& record) {
    for (const char* key : {"id", "serverUrl", "username", "createdAt", "lastUsedAt"})
        if (!valueAt(record, key).is_string())
            return std::nullopt;
    return EmbyAccount{.id = textAt(record, "id"),
                       .serverUrl = textAt(record, "serverUrl"),
                       .username = textAt(record, "username"),
                       .nickname = textAt(record, "nickname"),
                       .serverName = textAt(record, "serverName"),
                       .createdAt = textAt(record, "createdAt"),
                       .lastUsedAt = textAt(record, "lastUsedAt")};
}

Json orNull(const QString& text) { return text.isEmpty() ? Json() : Json(text); }

Json recordOf(const EmbyAccount& account) {
    return {{"id", account.id},
            {"serverUrl", account.serverUrl},
            {"username", account.username},
            {"password", nullptr},
            {"nickname", orNull(account.nickname)},
            {"serverName", orNull(account.serverName)},
            {"createdAt", account.createdAt},
            {"lastUsedAt", account.lastUsedAt}};
}

} // namespace

Task<> EmbyAccountStore::ready() {
    co_await secrets_.ready();
    takeOverPasswords();
    migrateLegacyAccount();
}

std::vector<EmbyAccount> EmbyAccountStore::loadAccounts() {
    std::vector<EmbyAccount> accounts;
    const Json stored = preferences_.record(listKey).value_or(Json::array());
    for (const Json& record : stored)
        if (std::optional<EmbyAccount> account = parseAccount(record))
            accounts.push_back(std::move(*account));
        else
            logLine(QStringLiteral("解析账号列表失败: 跳过一条记录"));
    return accounts;
}

std::optional<EmbyAccount> EmbyAccountStore::find(const QString& id) {
    for (EmbyAccount& account : loadAccounts())
        if (!id.isEmpty() && account.id == id)
            return std::move(account);
    return std::nullopt;
}

QString EmbyAccountStore::currentAccountId() const {
    return preferences_.text(currentKey).value_or(QString());
}

void EmbyAccountStore::setCurrentAccountId(const QString& id) {
    if (id.isEmpty())
        preferences_.remove(currentKey);
    else
        preferences_.set(currentKey, id);
    emit changed();
}

EmbyAccount EmbyAccountStore::add(EmbyAccount account, const QString& password) {
    account.id = QUuid::createUuid().toString(QUuid::WithoutBraces);
    account.createdAt = account.lastUsedAt = now();
    setPassword(account.id, password);
    std::vector<EmbyAccount> accounts = loadAccounts();
    accounts.push_back(account);
    save(accounts);
    return account;
}

EmbyAccount EmbyAccountStore::change(const QString& id, const std::function<void(EmbyAccount&)>& edit) {
    std::vector<EmbyAccount> accounts = loadAccounts();
    const auto account = std::ranges::find(accounts, id, &EmbyAccount::id);
    if (account == accounts.end())
        throw Failure(QStringLiteral("账号不存在"));
    edit(*account);
    account->lastUsedAt = now();
    const EmbyAccount edited = *account;
    save(accounts);
    return edited;
}

void EmbyAccountStore::remove(const QString& id) {
    std::vector<EmbyAccount> accounts = loadAccounts();
    std::erase_if(accounts, [&id](const EmbyAccount& account) { return account.id == id; });
    secrets_.remove(passwordKey(id));
    save(accounts);
}

QString EmbyAccountStore::passwordOf(const QString& id) {
    return secrets_.text(passwordKey(id)).value_or(QString());
}

void EmbyAccountStore::setPassword(const QString& id, const QString& password) {
    if (password.isEmpty())
        secrets_.remove(passwordKey(id));
    else
        secrets_.set(passwordKey(id), password);
}

void EmbyAccountStore::save(const std::vector<EmbyAccount>& accounts) {
    Json list = Json::array();
    for (const EmbyAccount& account : accounts)
        list.push_back(recordOf(account));
    preferences_.setRecord(listKey, list);
    emit changed();
}

void EmbyAccountStore::takeOverPasswords() {
    const Json stored = preferences_.record(listKey).value_or(Json::array());
    bool hasPasswords = false;
    for (const Json& record : stored)
        if (const QString password = textAt(record, "password");
            !password.isEmpty() && parseAccount(record)) {
            setPassword(textAt(record, "id"), password);
            hasPasswords = true;
        }
    if (hasPasswords)
        save(loadAccounts());
}

void EmbyAccountStore::migrateLegacyAccount() {
    const QString server = preferences_.text("emby_server_url").value_or(QString());
    const QString username = preferences_.text("emby_username").value_or(QString());
    if (server.isEmpty() || preferences_.contains(listKey))
        return;
    if (username.isEmpty())
        return logLine(QStringLiteral("检测到旧版 Emby 配置，但缺少用户名信息，用户需要手动添加账号"));
    const EmbyAccount account = add({.serverUrl = server, .username = username, .nickname = username},
                                    secrets_.text("emby_password").value_or(QString()));
    setCurrentAccountId(account.id);
    logLine(QStringLiteral("旧版账号迁移完成"));
}
