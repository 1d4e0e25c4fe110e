#include "app/sources/webdav/webdav_service.h"

#include "app/sources/webdav/alist_api.h"
#include "app/sources/webdav/webdav_addresses.h"
#include "app/sources/webdav/webdav_files.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QUuid>

Task<> WebDavService::open() {
    if (!loading_)
        loading_ = loadAccounts();
    return *loading_;
}

Task<> WebDavService::loadAccounts() {
    co_await secrets_.ready();
    saved_ = store_.load();
    emit changed();
    try {
        co_await store_.forgetSingleAccount();
    } catch (const Failure& failure) {
        logLine(QStringLiteral("保存WebDAV账号失败: ") + failure.message());
    }
}

std::optional<WebDavAccount> WebDavService::find(const QString& id) const {
    const auto found = std::ranges::find(saved_.accounts, id, &WebDavAccount::id);
    return found == saved_.accounts.end() ? std::nullopt : std::optional(*found);
}

Task<WebDavFolder> WebDavService::fetch(WebDavAccount account, QString folder) {
    const Task<DavListing> asking = listWebDavFolder(http_, account.files(), folder);
    DavListing listing = co_await asking;
    co_return co_await keepFolder(account, folder, std::move(listing.entries));
}

Task<WebDavFolder> WebDavService::keepFolder(WebDavAccount account, QString folder,
                                             std::vector<DavEntry> entries) {
    const Task<WebDavFolder> sorting = inBackground([entries = std::move(entries)]() mutable {
        sortForPeople(entries);
        return WebDavFolder(std::make_shared<std::vector<DavEntry>>(std::move(entries)));
    });
    const WebDavFolder sorted = co_await sorting;
    cache_.put(account, folder, sorted);
    co_return sorted;
}

Task<WebDavAccount> WebDavService::test(WebDavAccount account) {
    logLine(QStringLiteral("WebDAV连接URL: ") + redactAddress(account.server));
    logLine(QStringLiteral("服务器类型: ") + serverKindOf(account.serverType).name);
    const Task<> finding = findWebDavServer(http_, account.files());
    co_await finding;
    try {
        // Many servers look at the password only now.
        const QString root = QStringLiteral("/");
        const Task<DavListing> reading = listWebDavFolder(http_, account.files(), root);
        DavListing listing = co_await reading;
        // A player does not take the password along to where a server leads.
        account.server = listing.address;
        const Task<WebDavFolder> keeping = keepFolder(account, root, std::move(listing.entries));
        co_await keeping;
    } catch (const MultistatusError&) {
        throw;
    } catch (const WebDavError& error) {
        // Only what may be over in a moment: where there is no such folder there are no files either.
        if (error.status() < 500)
            throw;
        logLine(QStringLiteral("读取根目录失败: %1，但继续连接").arg(error.message()));
    } catch (const Failure& failure) {
        logLine(QStringLiteral("读取根目录失败: %1，但继续连接").arg(failure.message()));
    }
    if (account.serverType == ServerType::alist) {
        const Task<QString> signingIn = loginAList(http_, account);
        const QString token = co_await signingIn;
        if (!token.isEmpty())
            account.alistToken = token;
    }
    co_return account;
}

Task<std::optional<WebDavAccount>> WebDavService::outcomeOf(Task<WebDavAccount> testing) {
    ++running_;
    lastError_.clear();
    emit changed();
    const Finally done(this, [this] {
        --running_;
        emit changed();
    });
    try {
        const WebDavAccount tested = co_await testing;
        co_return tested;
    } catch (const Failure& failure) {
        lastError_ = QStringLiteral("无法连接到WebDAV服务器: ") + failure.message();
        logLine(lastError_);
    }
    co_return std::nullopt;
}

Task<bool> WebDavService::connect(WebDavAccount account) {
    co_await open();
    const Task<std::optional<WebDavAccount>> testing = outcomeOf(typedRun_(test(std::move(account))));
    const std::optional<WebDavAccount> tested = co_await testing;
    if (tested)
        makeCurrent(keep(*tested), true);
    co_return tested.has_value();
}

Task<bool> WebDavService::addAccount(WebDavAccount account) {
    co_await open();
    const Task<std::optional<WebDavAccount>> testing = outcomeOf(typedRun_(test(std::move(account))));
    const std::optional<WebDavAccount> tested = co_await testing;
    if (!tested)
        co_return false;
    const QString id = keep(*tested);
    if (saved_.accounts.size() == 1)
        makeCurrent(id, true);
    store_.save(saved_);
    emit changed();
    co_return true;
}

QString WebDavService::keep(WebDavAccount account) {
    auto same = std::ranges::find(saved_.accounts, account.id, &WebDavAccount::id);
    if (same == saved_.accounts.end())
        same = std::ranges::find_if(
            saved_.accounts, [&account](const WebDavAccount& other) { return account.isSameUser(other); });
    if (same != saved_.accounts.end()) {
        if (account.id != same->id)
            account.name = same->name;
        account.id = same->id;
        // The last token may still open what the server gives none for now.
        if (account.alistToken.isEmpty() && account.isSameUser(*same))
            account.alistToken = same->alistToken;
        return (*same = std::move(account)).id;
    }
    account.id = QUuid::createUuid().toString(QUuid::WithoutBraces);
    saved_.accounts.push_back(std::move(account));
    return saved_.accounts.back().id;
}

void WebDavService::makeCurrent(const QString& id, bool isConnected) {
    ownRun_.cancel();
    typedRun_.cancel();
    connecting_.reset();
    saved_.currentId = id;
    isConnected_ = isConnected;
    store_.save(saved_);
    emit changed();
    emit currentAccountChanged();
}

Task<bool> WebDavService::switchAccount(QString id) {
    co_await open();
    if (!find(id))
        co_return false;
    makeCurrent(id, false);
    co_return co_await connectCurrent();
}

void WebDavService::deleteAccount(const QString& id) {
    const bool wasCurrent = id == saved_.currentId;
    std::erase_if(saved_.accounts, [&id](const WebDavAccount& account) { return account.id == id; });
    if (wasCurrent)
        return makeCurrent(saved_.accounts.empty() ? QString() : saved_.accounts.front().id, false);
    store_.save(saved_);
    emit changed();
}

Task<bool> WebDavService::connectCurrent() {
    // One attempt serves all who wait for it.
    if (!connecting_ || connecting_->isDone())
        connecting_ = openCurrent();
    return *connecting_;
}

Task<bool> WebDavService::openCurrent() {
    const Task<std::optional<WebDavAccount>> testing = outcomeOf(ownRun_(test(*currentAccount())));
    const std::optional<WebDavAccount> tested = co_await testing;
    if (!tested)
        co_return false;
    isConnected_ = true;
    keep(*tested);
    store_.save(saved_);
    emit changed();
    co_return true;
}

Task<WebDavFolder> WebDavService::list(QString folder, bool isForced) {
    co_await open();
    if (!currentAccount())
        throw Failure(QStringLiteral("请先配置WebDAV服务器"));
    if (!isConnected_) {
        const bool isThere = co_await connectCurrent();
        if (!isThere)
            throw Failure(lastError_);
        // The root was read on the way.
        isForced = false;
    }
    const WebDavAccount account = *currentAccount();
    const WebDavFolder known = isForced ? nullptr : cache_.find(account, folder);
    if (known)
        co_return known;
    const Task<WebDavFolder> fetching = fetch(account, folder);
    co_return co_await fetching;
}

Task<QString> WebDavService::playAddress(WebDavAccount account, QString path) {
    if (account.serverType == ServerType::alist) {
        const Task<QString> asking = fetchAlistRawUrl(http_, account, path);
        const QString address = co_await asking;
        if (!address.isEmpty())
            co_return address;
    }
    co_return buildAuthenticatedUrl(account.files(), path);
}
