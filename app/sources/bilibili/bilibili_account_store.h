#pragma once

#include "app/sources/bilibili/bilibili_cookie_jar.h"

/// The sign-in as the person sees it, and the way to it: a code that the site's app scans. App-wide.
class BilibiliAccountStore : public QObject {
    Q_OBJECT

public:
    BilibiliAccountStore(AppContext& context, HttpClient& http, BilibiliCookieJar& jar,
                         Preferences& preferences, Secrets& secrets, Clock& clock);

    struct Login {
        QString cookies;
        QString userId;
        QString userName;
        QString token;
    };
    void save(const Login& login);
    /// None when nobody is signed in.
    std::optional<Login> load() const;
    bool hasSavedLogin() const { return load().has_value(); }
    void clear();

    /// False when the service names no key for this sign-in.
    bool canSignInByCode() const { return !appKey().isEmpty() && !appSecret().isEmpty(); }
    struct TvLoginQrCode {
        QString authCode;
        QString url;
    };
    /// These never fail: none when there is no usable answer.
    Task<std::optional<TvLoginQrCode>> fetchTvLoginQrCode();
    /// "code", and with a code of 0 also "status", "cookie_info" and "token_info".
    Task<std::optional<Json>> pollTvLogin(QString authCode);
    /// Keeps the sign-in that an answer carries, whether or not anybody waits for it. False when it carries none.
    Task<bool> finishTvLogin(Json answer);

private:
    QString appKey() const;
    QString appSecret() const;
    Task<HttpReply> post(QString path, FormFields query);

    AppContext& context_;
    HttpClient& http_;
    BilibiliCookieJar& jar_;
    Preferences& preferences_;
    Secrets& secrets_;
    Clock& clock_;
};

/// Adds "appkey", "ts" and "sign" to a request's own fields.
FormFields signTvLoginParams(FormFields fields, const QString& key, const QString& secret,
                             qint64 unixSeconds);
/// What is signed: the fields by name, one without a value as its bare name.
QString buildTvLoginSignString(FormFields fields);
