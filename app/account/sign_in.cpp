#include "app/account/sign_in.h"

#include "platform/text/log.h"

SignIn::SignIn(AuthSession& session, AppConfigProvider& config, Navigator& navigator, Clock& clock,
               Preferences& preferences)
    : session_(session)
    , config_(config)
    , navigator_(navigator)
    , clock_(clock)
    , preferences_(preferences) {
    connect(&session, &AuthSession::expired, this,
            [this](const QString& reason) { pendingSignInError_ = reason; });
}

Task<> SignIn::login(QPointer<QObject> screen, QString identifier, QString password) {
    return run(screen, identifier, [=, this] { return session_.login(identifier, password); });
}

Task<> SignIn::loginWithCode(QPointer<QObject> screen, QString email, QString code) {
    return run(screen, email, [=, this] { return session_.loginWithCode(email, code); });
}

Task<> SignIn::run(QPointer<QObject> screen, QString identifier, std::function<Task<>()> login) {
    // The second press of a double click, on a screen that is on its way out, would end the new session.
    if (session_.isSignedIn())
        co_return;
    setRunning(true);
    const Finally done(this, [this] { setRunning(false); });
    try {
        co_await login();
    } catch (const Failure& failure) {
        pendingSignInError_ = screen ? std::nullopt : std::optional(failure.message());
        if (screen)
            throw;
        co_return;
    }
    pendingSignInError_.reset();
    co_await prepareHome(identifier);
    // Only now may the home page come and open things of its own.
    navigator_.closeAll();
}

Task<> SignIn::prepareHome(QString identifier) {
    const Task<bool> refresh = config_.fetchFromServer(true);
    const QString reviewer = preferences_.text("review_account_email").value_or(QString());
    if (reviewer.isEmpty() || identifier.trimmed().compare(reviewer, Qt::CaseInsensitive) != 0)
        co_return;
    // This account is shown a client of its own, from its first page on.
    co_await refresh;
    co_await clock_.wait(500ms);
    logLine(reviewer + QStringLiteral("用户登录，已获取特殊配置"));
}

void SignIn::setRunning(bool isRunning) {
    isRunning_ = isRunning;
    emit isRunningChanged();
}
