#pragma once

#include "platform/preferences/preferences.h"
#include "platform/secrets/secrets.h"

struct DriveAccount {
    /// For Tianyi a phone number.
    QString account;
    QString password;

    bool isComplete() const { return !account.trimmed().isEmpty() && !password.trimmed().isEmpty(); }
};

/// What the person signs in to the drives with: accounts for "pan123" and "tianyi", the cookie of the web
/// page for "pan115". Passwords and the cookie lie with the secrets. App-wide.
class DriveCredentials : public QObject {
    Q_OBJECT

public:
    DriveCredentials(Preferences& preferences, Secrets& secrets)
        : preferences_(preferences)
        , secrets_(secrets) {}

    Task<DriveAccount> account(QString drive);
    void saveAccount(const QString& drive, const DriveAccount& account);
    Task<QString> pan115Cookie();
    void savePan115Cookie(const QString& cookie);
    void clear(const QString& drive);
    /// Whether there is enough to sign in with.
    Task<bool> isConfigured(QString drive);

private:
    Preferences& preferences_;
    Secrets& secrets_;
};

/// A cookie as it was pasted, in one line and without the wide punctuation of Chinese keyboards.
QString normalizeDriveCookie(QString text);
