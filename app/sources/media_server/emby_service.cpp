/*
 * Keeps one client for the current account and signs it in, with the saved token or else with the
 * password. Questions go through ask(), which waits in ready() for an opening under way, asks, and
 * after a 401 renews the session and asks once more. A successful signIn() writes the session to
 * the preferences and secrets, where savedSession() finds it at the next opening. opening_ and
 * renewing_ hold running work, so that several callers can wait for the same one.
 */
#include "app/sources/media_server/emby_service.h"

#include "platform/text/log.h"

#include <QUuid>

namespace {

const QString serverKey = QStringLiteral("emby_server_url");
const QString userNameKey = QStringLiteral("emby_username");
const QString userIdKey = QStringLiteral("emby_user_id");
const QString profileKey = QStringLiteral("emby_client_profile");
const QString tokenKey = QStringLiteral("emby_access_token");

} // namespace

Task<> EmbyService::initialize() {
    client_.reset();
    emit sessionChanged();
    const Task<> opening = openSession();
    // Kept before it is awaited, so that a question asked meanwhile finds it in ready() and waits
    // too.
    opening_ = opening;
    co_await opening;
}

Task<> EmbyService::openSession() {
    co_await accounts_.ready();
    const std::optional<EmbyAccount> account = accounts_.currentAccount();
    if (!account) {
        forgetSession();
        co_return;
    }
    client_ = std::make_unique<EmbyApi>(http_, account->serverUrl, deviceId());
    client_->resume(savedSession(*account));
    emit sessionChanged();
    if (client_->isLoggedIn()) {
        try {
            co_await client_->getUser();
            co_return;
        } catch (const EmbyFailure& failure) {
            // Only a refusal leads on to the password. Any other failure leaves here with the
            // saved token untouched.
            if (!failure.isRefusal())
                throw;
        }
    }
    co_await signIn();
}

Task<> EmbyService::signIn() {
    const std::optional<EmbyAccount> account = accounts_.currentAccount();
    // The current account or its address may have changed since the client was made. Going on
    // would send this account's password to the other server.
    if (!account || !client_ || client_->server() != account->serverUrl)
        throw Cancelled();
    const QString password = accounts_.passwordOf(account->id);
    try {
        co_await client_->login(account->username, password);
    } catch (const EmbyFailure& failure) {
        if (failure.isRefusal())
            forgetSession();
        emit sessionChanged();
        // It was right when the account was added, but a machine without a secret store keeps none.
        if (password.isEmpty() && failure.status() == 401)
            throw EmbyPasswordMissing();
        throw;
    }
    saveSession(*account);
    emit sessionChanged();
}

Task<> EmbyService::ready() {
    // A finished opening stays here until the next initialize(), so a later question meets its
    // result as well, a failure included.
    if (opening_) {
        // A copy, since initialize() may replace opening_ during the wait.
        const Task<> opening = *opening_;
        try {
            co_await opening;
        } catch (const Failure&) {
            // With a token from before, the server may answer by now.
            if (!isLoggedIn())
                throw;
        }
    }
    if (!isLoggedIn())
        throw EmbyFailure(QStringLiteral("未登录，请先登录"), 401);
}

Task<Json> EmbyService::ask(Question question) {
    co_await ready();
    // Read before asking, so that renewSession() can tell whether the token has been replaced
    // since.
    const QString token = client_->session().accessToken;
    try {
        const Task<Json> asking = question(*client_);
        Json answer = co_await asking;
        co_return answer;
    } catch (const EmbyFailure& failure) {
        if (failure.status() != 401)
            throw;
    }
    co_await renewSession(token);
    // Outside the try: a second 401 goes to the caller instead of starting another round.
    const Task<Json> asking = question(*client_);
    Json answer = co_await asking;
    co_return answer;
}

Task<> EmbyService::renewSession(QString refusedToken) {
    // Several questions may have been refused at once; one sign-in serves them all.
    if (renewing_ && !renewing_->isDone()) {
        const Task<> renewing = *renewing_;
        co_await renewing;
        co_return;
    }
    // Say two questions went out with token A. The first refusal signs in and gets B; when the
    // second refusal arrives after that, B is not A, so it goes straight back to asking.
    if (client_->session().accessToken != refusedToken)
        co_return;
    const Task<> renewing = signIn();
    renewing_ = renewing;
    co_await renewing;
}

Task<EmbyService::Server> EmbyService::checkCredentials(QString server, QString username, QString password) {
    // A client of its own leaves the session in use alone; the two share just the device id.
    EmbyApi client(http_, server, deviceId());
    Server found;
    try {
        found.name = co_await client.findServer();
        co_await client.login(username, password);
    } catch (const Failure& failure) {
        throw Failure(QStringLiteral("登录验证失败: ") + failure.message());
    }
    found.address = client.server();
    co_await client.logout();
    co_return found;
}

Task<QString> EmbyService::serverNameOf(QString server) {
    EmbyApi client(http_, server, deviceId());
    const Json info = co_await client.getPublicSystemInfo();
    co_return textAt(info, "ServerName");
}

Task<> EmbyService::sendReport(EmbyPlayback playback) {
    // ask() calls this a second time after a renewed sign-in, so it holds its own copy of
    // `playback`.
    const Question telling = [playback](EmbyApi& api) { return api.reportPlayback(playback); };
    try {
        co_await ask(telling);
        if (playback.event == EmbyPlayback::Event::stop)
            emit playbackStopped();
    } catch (const std::exception& error) {
        logLine(QStringLiteral("EmbyService: 播放报告失败 - itemId: %1, 错误: %2")
                    .arg(playback.itemId, errorText(error)));
    }
}

EmbyApi::Session EmbyService::savedSession(const EmbyAccount& account) {
    // The profile is passed on even when the token below is held back because it belongs to
    // another account or server.
    EmbyApi::Session session{.profile = preferences_.text(profileKey).value_or(QString())};
    // A token opens only the server that gave it, and only for whom it was given.
    if (preferences_.text(serverKey) == account.serverUrl &&
        preferences_.text(userNameKey) == account.username) {
        session.accessToken = secrets_.text(tokenKey).value_or(QString());
        session.userId = preferences_.text(userIdKey).value_or(QString());
    }
    return session;
}

void EmbyService::saveSession(const EmbyAccount& account) {
    const EmbyApi::Session session = client_->session();
    preferences_.set(serverKey, account.serverUrl);
    preferences_.set(userNameKey, account.username);
    preferences_.set(userIdKey, session.userId);
    preferences_.set(profileKey, session.profile);
    secrets_.set(tokenKey, session.accessToken);
    // Each account has its own password now.
    secrets_.remove(QStringLiteral("emby_password"));
}

void EmbyService::forgetSession() {
    // The device id is not in this list. It outlasts the session, so the next sign-in comes from
    // the same device.
    for (const QString& key : {serverKey, userNameKey, userIdKey, profileKey})
        preferences_.remove(key);
    secrets_.remove(tokenKey);
    secrets_.remove(QStringLiteral("emby_password"));
}

QString EmbyService::deviceId() {
    const QString key = QStringLiteral("emby_device_id");
    QString id = preferences_.text(key).value_or(QString());
    if (id.isEmpty()) {
        id = QUuid::createUuid().toString(QUuid::WithoutBraces);
        preferences_.set(key, id);
    }
    return id;
}
