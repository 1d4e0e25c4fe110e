#pragma once

#include "app/core/app_config_provider.h"
#include "app/core/auth_session.h"
#include "app/core/navigator.h"

/// Signing in, for whichever screen asks. It goes on when that screen is gone: what must follow a sign-in
/// then still happens, and a refusal waits for the next account screen. App-wide.
class SignIn : public QObject {
    Q_OBJECT

public:
    SignIn(AuthSession& session, AppConfigProvider& config, Navigator& navigator, Clock& clock,
           Preferences& preferences);

    Task<> login(QPointer<QObject> screen, QString identifier, QString password);
    Task<> loginWithCode(QPointer<QObject> screen, QString email, QString code);

    /// Until the service has answered and the new session's configuration is on its way. The home page
    /// waits for it.
    bool isRunning() const { return isRunning_; }
    /// Why a sign-in failed whose screen was gone, or why the service ended the session; it is told once.
    std::optional<QString> takePendingError() { return std::exchange(pendingSignInError_, std::nullopt); }

signals:
    void isRunningChanged();

private:
    Task<> run(QPointer<QObject> screen, QString identifier, std::function<Task<>()> login);
    Task<> prepareHome(QString identifier);
    void setRunning(bool isRunning);

    AuthSession& session_;
    AppConfigProvider& config_;
    Navigator& navigator_;
    Clock& clock_;
    Preferences& preferences_;
    std::optional<QString> pendingSignInError_;
    bool isRunning_ = false;
};
