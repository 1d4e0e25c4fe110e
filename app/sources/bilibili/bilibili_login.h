#pragma once

#include "platform/preferences/preferences.h"
#include "platform/secrets/secrets.h"

/// What bilibili knows of the person; the cookie is a secret. App-wide.
class BilibiliLogin : public QObject {
    Q_OBJECT

public:
    BilibiliLogin(Preferences& preferences, Secrets& secrets)
        : preferences_(preferences)
        , secrets_(secrets) {}

    /// Reads what the last run has stored.
    Task<> load();

    const QString& cookieText() const { return cookieText_; }
    const QMap<QString, QString>& cookies() const { return cookies_; }
    const std::optional<Json>& userInfo() const { return userInfo_; }

private:
    Preferences& preferences_;
    Secrets& secrets_;
    QString cookieText_;
    QMap<QString, QString> cookies_;
    std::optional<Json> userInfo_;
};

/// Names and values of a cookie header; of two with the same name the later one counts.
QMap<QString, QString> parseCookieString(const QString& text);
