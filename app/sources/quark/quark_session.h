#pragma once

#include "app/core/app_context.h"
#include "app/sources/quark/quark_cookie_cache.h"
#include "app/sources/quark/quark_failure.h"
#include "app/sources/quark/quark_hosts.h"
#include "platform/http/http_client.h"

/// Who is signed in to the drive, and every request that is made in that name. A part of `QuarkDriveClient`.
///
/// Only the drive itself ends a sign-in; one that cannot be checked for want of a connection stays. A request
/// belongs to the sign-in in which it began: after a change of account its answer renews no cookie.
class QuarkSession : public QObject {
    Q_OBJECT

public:
    QuarkSession(HttpClient& http, const AppContext& context, QuarkCookieCache& cache)
        : http_(http)
        , context_(context)
        , cache_(cache) {}

    /// Makes sure that somebody is signed in, and has the drive check it once. Fails with "需要登录夸克云盘"
    /// when there is no cookie that could serve; not for want of a connection.
    Task<> initialize();
    /// The same for those who only want to know.
    Task<bool> restoreFromCache();
    /// Empty when nobody is signed in. Asks no network.
    Task<QString> currentCookie();
    /// Checks a cookie and keeps it. After a failure whoever was signed in before still is.
    Task<> signInWithCookie(QString cookie);
    void logout();

    bool isSignedIn() const { return !cookie_.isEmpty(); }
    const QString& cookie() const { return cookie_; }
    /// Tells accounts apart: what was learned under another one no longer holds.
    int accountKey() const { return accountKey_; }
    /// As the drive last said; known after `initialize`.
    bool isVip() const { return account_.isVip; }
    const QString& userName() const { return account_.userName; }
    const QString& userAvatar() const { return account_.userAvatar; }

    /// "total_capacity", "use_capacity", "member_type".
    Task<Json> memberInfo();

    QuarkHosts hosts() const { return QuarkHosts::of(context_); }
    /// One of the API's operations: "file/sort". Gives the whole answer when the drive gave one, refusals
    /// too: see `dataOf`. Fails when the sign-in has ended or the drive is out of reach.
    Task<Json> getJson(QString operation, FormFields query = {});
    Task<Json> postJson(QString operation, Json body, FormFields query = {});
    /// The same at the host that saves shares.
    Task<Json> postSave(QString operation, Json body);
    /// What the drive's own pages add where something is made: how long that took them, and when it was.
    FormFields stamp() const;

    /// What a player, a picture or a download brings along to be let in at an address that the drive gave.
    HttpHeaders mediaHeaders(const QString& url) const;

signals:
    /// Somebody else is signed in, or nobody.
    void accountChanged();

private:
    struct Account {
        bool isVip = false;
        QString userName;
        QString userAvatar;
    };

    Task<Json> ask(QString method, QString url, Json body = {});
    Task<HttpReply> send(QString cookie, QString method, QString url, Json body = {});
    Task<Account> accountOf(QString cookie);
    Task<> check();
    void renewCookie(const HttpReply& reply);
    /// Nobody is signed in any more.
    void forget();

    HttpClient& http_;
    const AppContext& context_;
    QuarkCookieCache& cache_;
    QString cookie_;
    /// Grows with each change of who is signed in.
    int accountKey_ = 0;
    Account account_;
    std::optional<Task<>> checking_;
    bool isChecked_ = false;
};

/// What the drive said. Fails when it no longer knows who asks, or said nothing.
Json answerOf(const HttpReply& reply);
/// The "data" of an answer. Fails when the drive refused: with its own words, else with `otherwise`.
const Json& dataOf(const Json& answer, const QString& otherwise = QStringLiteral("夸克云盘没有给出数据"));

/// For the sign-in and the account pages, which want the drive's own desktop client.
HttpHeaders quarkDesktopHeaders(const QuarkHosts& hosts, const QString& cookie = {});
/// The names and values that a reply sets, as a Cookie header has them: "a=1".
QStringList readSetCookies(const HttpReply& reply);
/// The cookie with this value of "__puus" in place of the one it had.
QString withRenewedPart(QString cookie, const QString& puus);
/// Only with its part "__pus" does a cookie tell who one is.
bool isSignInCookie(const QString& cookie);
