#include "app/sources/media_server/emby_account_changes.h"

#include "platform/text/log.h"

namespace {
const QString refreshTimeKey = QStringLiteral("emby_accounts_refresh_time");
constexpr qint64 refreshInterval = 3'600'000;
} // namespace

Task<> EmbyAccountChanges::addAccount(Entered entered) {
    const auto [server, name] = co_await service_.checkCredentials(serverAddress(entered.serverUrl),
                                                                   entered.username, entered.password);
    for (const EmbyAccount& account : accounts_.loadAccounts())
        if (account.serverUrl == server && account.username == entered.username)
            throw Failure(QStringLiteral("该账号已存在"));
    const EmbyAccount added = accounts_.add(
        {.serverUrl = server, .username = entered.username, .serverName = name}, entered.password);
    if (accounts_.currentAccount())
        co_return;
    accounts_.setCurrentAccountId(added.id);
    co_await provider_.initialize();
}

Task<> EmbyAccountChanges::updateAccount(QString id, Entered entered) {
    const std::optional<EmbyAccount> before = accounts_.find(id);
    if (!before)
        throw Failure(QStringLiteral("账号不存在"));
    QString server = serverAddress(entered.serverUrl);
    const bool isNewSignIn =
        server != before->serverUrl || entered.username != before->username || !entered.password.isEmpty();
    QString name = entered.serverName;
    if (isNewSignIn) {
        const QString password = entered.password.isEmpty() ? accounts_.passwordOf(id) : entered.password;
        const EmbyService::Server found =
            co_await service_.checkCredentials(server, entered.username, password);
        server = found.address;
        if (name.isEmpty())
            name = found.name;
    } else if (name.isEmpty()) {
        name = co_await ownNameOf(server);
    }
    accounts_.change(id, [&](EmbyAccount& account) {
        account.serverUrl = server;
        account.username = entered.username;
        if (!name.isEmpty())
            account.serverName = name;
    });
    if (!entered.password.isEmpty())
        accounts_.setPassword(id, entered.password);
    if (isNewSignIn && accounts_.currentAccountId() == id)
        co_await provider_.initialize();
}

Task<QString> EmbyAccountChanges::ownNameOf(QString server) {
    try {
        co_return co_await service_.serverNameOf(server);
    } catch (const Failure& failure) {
        logLine(QStringLiteral("获取服务器名称失败: ") + failure.message());
    }
    co_return QString();
}

Task<> EmbyAccountChanges::switchToAccount(QString id) {
    accounts_.change(id, [](EmbyAccount&) {});
    accounts_.setCurrentAccountId(id);
    co_await provider_.initialize();
    if (!provider_.isLoggedIn())
        throw Failure(QStringLiteral("自动登录失败，请重新登录（%1）").arg(provider_.problem()));
}

Task<> EmbyAccountChanges::deleteAccount(QString id) {
    const bool wasCurrent = accounts_.currentAccountId() == id;
    accounts_.remove(id);
    if (!wasCurrent)
        co_return;
    const std::vector<EmbyAccount> left = accounts_.loadAccounts();
    accounts_.setCurrentAccountId(left.empty() ? QString() : left.front().id);
    co_await provider_.initialize();
}

Task<> EmbyAccountChanges::refreshServerNames(bool isForced) {
    const qint64 now = clock_.now().toMSecsSinceEpoch();
    const qint64 last = preferences_.integer(refreshTimeKey).value_or(0);
    if (!isForced && last <= now && now - last < refreshInterval)
        co_return;
    const std::vector<EmbyAccount> accounts = accounts_.loadAccounts();
    for (const EmbyAccount& account : accounts) {
        try {
            const QString name = co_await service_.serverNameOf(account.serverUrl);
            const std::optional<EmbyAccount> present = accounts_.find(account.id);
            // A name that was entered by hand meanwhile, or another server, stays.
            if (!name.isEmpty() && present && present->isSameAs(account) &&
                present->serverName == account.serverName && name != account.serverName)
                accounts_.change(account.id, [&name](EmbyAccount& edited) { edited.serverName = name; });
        } catch (const Failure& failure) {
            logLine(QStringLiteral("获取账号 %1 的服务器信息失败: %2").arg(account.id, failure.message()));
        }
    }
    preferences_.set(refreshTimeKey, now);
}
