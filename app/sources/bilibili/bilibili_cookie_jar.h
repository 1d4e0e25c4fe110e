#pragma once

#include "app/core/app_context.h"
#include "platform/clock/clock.h"
#include "platform/http/http_client.h"
#include "platform/preferences/preferences.h"
#include "platform/secrets/secrets.h"

/// What a browser on a desk tells the site.
HttpHeaders bilibiliDefaultHeaders();

/// Who the person is at bilibili: the cookies of the sign-in, which go out with every request there. They are
/// secrets. App-wide.
class BilibiliCookieJar : public QObject {
    Q_OBJECT

public:
    BilibiliCookieJar(AppContext& context, HttpClient& http, Preferences& preferences, Secrets& secrets,
                      Clock& clock);

    /// Reads what the last run has stored.
    Task<> load();

    bool isLoggedIn() const { return !csrfToken().isEmpty() && !userId().isEmpty(); }
    QString csrfToken() const { return cookies_.value("bili_jct"); }
    QString userId() const { return cookies_.value("DedeUserID"); }
    const QString& cookieText() const { return cookieText_; }
    /// "userName", "avatarUrl" and the like; null until the site has told.
    const Json& userInfo() const { return userInfo_; }

    void setCookieString(const QString& cookies);
    void clear();
    /// Asks the site whether it still takes the cookies, and who that is. Never fails.
    Task<bool> verifyLogin();

    HttpHeaders loginHeaders() const;
    /// For a request that goes out now.
    HttpHeaders headers() const { return isLoggedIn() ? loginHeaders() : bilibiliDefaultHeaders(); }
    /// Names this machine where the cookies do not; the same for the whole run.
    const QString& deviceBuvid3();

private:
    void saveUserInfo(const Json& profile);

    AppContext& context_;
    HttpClient& http_;
    Preferences& preferences_;
    Secrets& secrets_;
    Clock& clock_;
    QString cookieText_;
    QMap<QString, QString> cookies_;
    Json userInfo_;
    QString deviceBuvid3_;
};

/// Names and values of a cookie header; of two with the same name the later one counts.
QMap<QString, QString> parseCookieString(const QString& text);
/// The first cookie of that name; none when there is none.
std::optional<QString> cookieValue(const QString& header, const QString& name);
