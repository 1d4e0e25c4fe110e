#include "app/sources/bilibili/bilibili_account_store.h"

#include "app/core/app_config_provider.h"
#include "app/sources/bilibili/bilibili_hosts.h"
#include "app/sources/bilibili/wbi_signing.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QCryptographicHash>

namespace {

const char* const cookiesKey = "bilibili_cookies";
const char* const userIdKey = "bilibili_user_id";
const char* const userNameKey = "bilibili_user_name";
const char* const tokenKey = "bilibili_token";

} // namespace

QString buildTvLoginSignString(FormFields fields) {
    std::ranges::sort(fields);
    QStringList parts;
    for (const auto& [name, value] : fields)
        parts.append(queryComponent(name) + (value.isEmpty() ? QString() : '=' + queryComponent(value)));
    return parts.join('&');
}

FormFields signTvLoginParams(FormFields fields, const QString& key, const QString& secret,
                             qint64 unixSeconds) {
    fields.emplace_back("appkey", key);
    fields.emplace_back("ts", QString::number(unixSeconds));
    const QByteArray text = (buildTvLoginSignString(fields) + secret).toUtf8();
    fields.emplace_back("sign", QCryptographicHash::hash(text, QCryptographicHash::Md5).toHex());
    return fields;
}

BilibiliAccountStore::BilibiliAccountStore(AppContext& context, HttpClient& http, BilibiliCookieJar& jar,
                                           Preferences& preferences, Secrets& secrets, Clock& clock)
    : context_(context)
    , http_(http)
    , jar_(jar)
    , preferences_(preferences)
    , secrets_(secrets)
    , clock_(clock) {}

void BilibiliAccountStore::save(const Login& login) {
    secrets_.set(cookiesKey, login.cookies);
    preferences_.set(userIdKey, login.userId);
    preferences_.set(userNameKey, login.userName);
    secrets_.set(tokenKey, login.token);
}

std::optional<BilibiliAccountStore::Login> BilibiliAccountStore::load() const {
    const QString cookies = secrets_.text(cookiesKey).value_or(QString());
    if (cookies.isEmpty())
        return std::nullopt;
    return Login{cookies, preferences_.text(userIdKey).value_or(QString()),
                 preferences_.text(userNameKey).value_or(QString()),
                 secrets_.text(tokenKey).value_or(QString())};
}

void BilibiliAccountStore::clear() {
    for (const char* key : {cookiesKey, tokenKey})
        secrets_.remove(key);
    for (const char* key : {userIdKey, userNameKey})
        preferences_.remove(key);
}

QString BilibiliAccountStore::appKey() const {
    const auto& configuration = context_.get<AppConfigProvider>();
    return textAt(configuration.valueAtPath("bilibili_tv"), "key");
}

QString BilibiliAccountStore::appSecret() const {
    const auto& configuration = context_.get<AppConfigProvider>();
    return textAt(configuration.valueAtPath("bilibili_tv"), "secret");
}

Task<HttpReply> BilibiliAccountStore::post(QString path, FormFields query) {
    query = signTvLoginParams(std::move(query), appKey(), appSecret(), clock_.now().toSecsSinceEpoch());
    HttpHeaders headers = bilibiliDefaultHeaders();
    headers.remove("Accept");
    headers.remove("Accept-Language");
    HttpRequest request{.method = "POST",
                        .url = addressOf(context_, BilibiliHosts::passport) + path + '?' + queryText(query),
                        .headers = headers,
                        .body = QByteArray(),
                        .timeout = 15s};
    const HttpReply reply = co_await http_.send(std::move(request));
    co_return reply;
}

Task<std::optional<BilibiliAccountStore::TvLoginQrCode>> BilibiliAccountStore::fetchTvLoginQrCode() {
    const QString problem = QStringLiteral("获取B站登录二维码失败: ");
    const FormFields query{{"local_id", "0"}, {"platform", "android"}, {"mobi_app", "android_hd"}};
    try {
        const HttpReply reply = co_await post("/x/passport-tv-login/qrcode/auth_code", query);
        const Json answer = reply.json().value_or(Json());
        const Json& data = valueAt(answer, "data");
        const QString code = textAt(data, "auth_code");
        if (reply.status == 200 && intAt(answer, "code", -1) == 0 && !code.isEmpty())
            co_return TvLoginQrCode{code, textAt(data, "url")};
        logLine(reply.status != 200 ? problem + QStringLiteral("HTTP %1").arg(reply.status)
                                    : problem + QStringLiteral("code=%1, message=%2")
                                                    .arg(intAt(answer, "code", -1))
                                                    .arg(textAt(answer, "message")));
    } catch (const Failure& failure) {
        logLine(QStringLiteral("获取B站登录二维码异常: ") + failure.message());
    }
    co_return std::nullopt;
}

Task<std::optional<Json>> BilibiliAccountStore::pollTvLogin(QString authCode) {
    const FormFields query{{"auth_code", authCode}, {"local_id", "0"}};
    try {
        const HttpReply reply = co_await post("/x/passport-tv-login/qrcode/poll", query);
        const std::optional<Json> answer = reply.json();
        if (reply.status != 200 || !answer || !valueAt(*answer, "code").is_number_integer())
            co_return std::nullopt;
        Json result = objectAt(*answer, "data");
        result["code"] = valueAt(*answer, "code");
        co_return result;
    } catch (const Failure& failure) {
        logLine(QStringLiteral("轮询B站登录状态异常: ") + failure.message());
    }
    co_return std::nullopt;
}

Task<bool> BilibiliAccountStore::finishTvLogin(Json answer) {
    QStringList cookies;
    for (const Json& cookie : listAt(valueAt(answer, "cookie_info"), "cookies"))
        cookies.append(textAt(cookie, "name") + '=' + textAt(cookie, "value"));
    if (cookies.isEmpty())
        co_return false;
    jar_.setCookieString(cookies.join(QStringLiteral("; ")));
    Login login{jar_.cookieText(), jar_.userId(), QStringLiteral("B站用户"),
                textAt(valueAt(answer, "token_info"), "access_token")};
    // At once, since the name may take a while.
    save(login);
    const bool isKnown = co_await jar_.verifyLogin();
    if (const QString name = textAt(jar_.userInfo(), "userName"); isKnown && !name.isEmpty()) {
        login.userName = name;
        save(login);
    }
    co_return true;
}
