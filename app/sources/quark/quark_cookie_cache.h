#pragma once

#include "platform/preferences/preferences.h"
#include "platform/secrets/secrets.h"

/// The cookie of the drive's sign-in between two runs. It lies with the secrets. App-wide.
class QuarkCookieCache : public QObject {
    Q_OBJECT

public:
    /// Older versions kept it in a plain file, which is taken over and removed.
    QuarkCookieCache(Secrets& secrets, QString olderFile)
        : secrets_(secrets)
        , olderFile_(std::move(olderFile)) {}

    /// Empty when there is none.
    Task<QString> readCookie();
    void writeCookie(const QString& cookie);
    void clear();

private:
    Secrets& secrets_;
    QString olderFile_;
};
