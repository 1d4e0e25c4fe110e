#include "app/sources/bilibili/bilibili_cookie_jar.h"

#include "app/sources/bilibili/bilibili_hosts.h"
#include "platform/text/log.h"

#include <QRandomGenerator>

namespace {

const char* const cookieKey = "bilibili_cookie_string";
const char* const userKey = "bilibili_user_info";

using Cookie = std::pair<QString, QString>;

QList<Cookie> cookiesIn(const QString& header) {
    QList<Cookie> cookies;
    for (const QString& part : header.split(';')) {
        const QString cookie = part.trimmed();
        if (const qsizetype equals = cookie.indexOf('='); equals > 0)
            cookies.append({cookie.left(equals).trimmed(), cookie.mid(equals + 1).trimmed()});
    }
    return cookies;
}

} // namespace

QMap<QString, QString> parseCookieString(const QString& text) {
    QMap<QString, QString> cookies;
    for (const auto& [name, value] : cookiesIn(text))
        cookies.insert(name, value);
    return cookies;
}

std::optional<QString> cookieValue(const QString& header, const QString& name) {
    for (const auto& [found, value] : cookiesIn(header))
        if (found == name)
            return value;
    return std::nullopt;
}

HttpHeaders bilibiliDefaultHeaders() {
    return {{"User-Agent", "Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) "
                           "Chrome/120.0.0.0 Safari/537.36"},
            {"Referer", BilibiliHosts::webOrigin},
            {"Origin", BilibiliHosts::webOrigin},
            {"Accept", "application/json, text/plain, */*"},
            {"Accept-Language", "zh-CN,zh;q=0.9"}};
}

BilibiliCookieJar::BilibiliCookieJar(AppContext& context, HttpClient& http, Preferences& preferences,
                                     Secrets& secrets, Clock& clock)
    : context_(context)
    , http_(http)
    , preferences_(preferences)
    , secrets_(secrets)
    , clock_(clock) {}

Task<> BilibiliCookieJar::load() {
    co_await secrets_.ready();
    cookieText_ = secrets_.text(cookieKey).value_or(QString());
    cookies_ = parseCookieString(cookieText_);
    const std::optional<Json> stored = preferences_.record(userKey);
    if (stored && stored->is_object())
        userInfo_ = *stored;
    else if (stored)
        logLine(QStringLiteral("已跳过无法识别的 bilibili 用户信息"));
}

void BilibiliCookieJar::setCookieString(const QString& cookies) {
    cookieText_ = cookies;
    cookies_ = parseCookieString(cookies);
    secrets_.set(cookieKey, cookies);
}

void BilibiliCookieJar::clear() {
    cookieText_.clear();
    cookies_.clear();
    userInfo_ = Json();
    secrets_.remove(cookieKey);
    preferences_.remove(userKey);
}

HttpHeaders BilibiliCookieJar::loginHeaders() const {
    HttpHeaders headers = bilibiliDefaultHeaders();
    headers.remove("Accept");
    headers.remove("Accept-Language");
    headers.set("Cookie", cookieText_);
    headers.set("Csrf-Token", csrfToken());
    return headers;
}

Task<bool> BilibiliCookieJar::verifyLogin() {
    if (!isLoggedIn())
        co_return false;
    const QString asked = cookieText_;
    try {
        HttpRequest request{.url = addressOf(context_, BilibiliHosts::api) + "/x/web-interface/nav",
                            .headers = loginHeaders()};
        const HttpReply reply = co_await http_.send(std::move(request));
        const Json answer = reply.json().value_or(Json());
        const Json& profile = valueAt(answer, "data");
        // Somebody else may have signed in meanwhile.
        if (reply.status != 200 || intAt(answer, "code", -1) != 0 || !flagAt(profile, "isLogin") ||
            cookieText_ != asked)
            co_return false;
        saveUserInfo(profile);
        co_return true;
    } catch (const Failure& failure) {
        logLine(QStringLiteral("验证B站Cookie失败: ") + failure.message());
    }
    co_return false;
}

void BilibiliCookieJar::saveUserInfo(const Json& profile) {
    userInfo_ = {{"userName", textAt(profile, "uname")},
                 {"avatarUrl", valueAt(profile, "face")},
                 {"vipType", Json()},
                 {"userId", userId()},
                 {"savedAt", clock_.now().toString(Qt::ISODateWithMs)}};
    if (!valueAt(profile, "vipType").is_null())
        userInfo_["vipType"] = QString::number(intAt(profile, "vipType"));
    preferences_.setRecord(userKey, userInfo_);
}

const QString& BilibiliCookieJar::deviceBuvid3() {
    if (!deviceBuvid3_.isEmpty())
        return deviceBuvid3_;
    QStringList groups;
    for (const int length : {8, 4, 4, 4, 17}) {
        QString digits;
        while (digits.size() < length)
            digits += QString::number(QRandomGenerator::global()->bounded(16), 16).toUpper();
        groups.append(digits);
    }
    deviceBuvid3_ = groups.join('-') + "infoc";
    return deviceBuvid3_;
}
