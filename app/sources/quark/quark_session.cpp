#include "app/sources/quark/quark_session.h"

#include "platform/clock/clock.h"
#include "platform/http/http_errors.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QRegularExpression>

namespace {

const QString browserAgent =
    QStringLiteral("Mozilla/5.0 (Windows NT 10.0; WOW64) AppleWebKit/537.36 (KHTML, like Gecko) "
                   "Chrome/94.0.4606.71 Safari/537.36 Core/1.94.225.400 QQBrowser/12.2.5544.400");
const QString desktopAgent = QStringLiteral(
    "Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) "
    "quark-cloud-drive/2.5.20 Chrome/100.0.4896.160 Electron/18.3.5.4-b478491100 Safari/537.36 "
    "Channel/pckk_other_ch");
const FormFields memberQuery{{"fetch_subscribe", "true"}, {"_ch", "home"}, {"fetch_identity", "true"}};

QString addressOf(const QString& host, const QString& operation, const FormFields& query = {}) {
    QString address = host + "/1/clouddrive/" + operation + "?pr=ucpro&fr=pc&uc_param_str=";
    for (const auto& [name, value] : query)
        address += '&' + name + '=' + queryComponent(value);
    return address;
}

QString firstTextOf(const Json& record, std::initializer_list<const char*> keys) {
    for (const char* key : keys)
        if (const QString text = textAt(record, key); !text.isEmpty())
            return text;
    return {};
}

} // namespace

HttpHeaders quarkDesktopHeaders(const QuarkHosts& hosts, const QString& cookie) {
    HttpHeaders headers{{"User-Agent", desktopAgent}, {"Referer", hosts.referer()}};
    if (!cookie.isEmpty())
        headers.set("Cookie", cookie);
    return headers;
}

QStringList readSetCookies(const HttpReply& reply) {
    // One line may set several, and dates in it have commas too.
    static const QRegularExpression nextCookie(R"(,(?=\s*[^\s;,=]+=))");
    QStringList cookies;
    for (const auto& [name, value] : reply.headers)
        if (name.compare(QLatin1String("set-cookie"), Qt::CaseInsensitive) == 0)
            for (const QString& line : value.split(nextCookie))
                if (const QString cookie = line.section(';', 0, 0).trimmed(); cookie.contains('='))
                    cookies.append(cookie);
    return cookies;
}

QString withRenewedPart(QString cookie, const QString& puus) {
    static const QRegularExpression part("__puus=[^;]*");
    const QString renewed = "__puus=" + puus;
    return cookie.contains(part) ? cookie.replace(part, renewed) : cookie + ';' + renewed;
}

bool isSignInCookie(const QString& cookie) {
    static const QRegularExpression part(R"((^|;)\s*__pus\s*=)");
    return part.match(cookie).hasMatch();
}

Json answerOf(const HttpReply& reply) {
    const Json answer = reply.json().value_or(Json());
    if (reply.status == 401 || intAt(answer, "status") == 401)
        throw QuarkFailure(QuarkFailure::Kind::signInNeeded, QStringLiteral("登录状态已失效，请重新登录"));
    if (!answer.is_object())
        throw QuarkFailure(QuarkFailure::Kind::unreachable,
                           QStringLiteral("夸克云盘没有应答 (%1)").arg(reply.status));
    return answer;
}

const Json& dataOf(const Json& answer, const QString& otherwise) {
    const Json& data = valueAt(answer, "data");
    const bool isRefusal = intAt(answer, "status", 200) != 200 || intAt(answer, "code") != 0;
    if (data.is_null() || isRefusal)
        throw QuarkFailure(QuarkFailure::Kind::refused, textAt(answer, "message", otherwise),
                           intAt(answer, "code"));
    return data;
}

Task<QString> QuarkSession::currentCookie() {
    if (cookie_.isEmpty()) {
        const QString cached = co_await cache_.readCookie();
        // Somebody may have signed in meanwhile.
        if (cookie_.isEmpty())
            cookie_ = cached;
    }
    co_return cookie_;
}

Task<> QuarkSession::initialize() {
    co_await currentCookie();
    if (cookie_.isEmpty())
        throw QuarkFailure::signInNeeded();
    if (!isSignInCookie(cookie_)) {
        logLine(QStringLiteral("已保存的夸克登录无法使用，已删除"));
        forget();
        throw QuarkFailure::signInNeeded();
    }
    if (isChecked_)
        co_return;
    if (!checking_ || checking_->isDone()) {
        const Task<> checking = check();
        checking_ = checking;
    }
    const Task<> checking = *checking_;
    co_await checking;
}

Task<bool> QuarkSession::restoreFromCache() {
    try {
        co_await initialize();
    } catch (const QuarkFailure&) {
        co_return false;
    }
    co_return true;
}

Task<> QuarkSession::check() {
    const int checked = accountKey_;
    Account account;
    try {
        account = co_await accountOf(cookie_);
    } catch (const QuarkFailure& failure) {
        logLine(QStringLiteral("初始化用户信息错误: ") + failure.message());
        if (failure.kind() != QuarkFailure::Kind::signInNeeded || checked != accountKey_)
            co_return;
        forget();
        throw;
    }
    if (checked != accountKey_)
        co_return;
    account_ = account;
    isChecked_ = true;
}

Task<> QuarkSession::signInWithCookie(QString cookie) {
    // Copied from a browser's tools, it may have line breaks in it and blanks around it.
    cookie = cookie.remove('\r').remove('\n').trimmed();
    if (!isSignInCookie(cookie))
        throw QuarkFailure(QuarkFailure::Kind::signInNeeded,
                           QStringLiteral("Cookie中缺少关键值，请确保已登录"));
    const Account account = co_await accountOf(cookie);
    cookie_ = cookie;
    account_ = account;
    isChecked_ = true;
    ++accountKey_;
    cache_.writeCookie(cookie_);
    emit accountChanged();
}

void QuarkSession::logout() {
    logLine(QStringLiteral("重新登录夸克云..."));
    forget();
}

void QuarkSession::forget() {
    cookie_.clear();
    account_ = {};
    isChecked_ = false;
    ++accountKey_;
    cache_.clear();
    emit accountChanged();
}

Task<QuarkSession::Account> QuarkSession::accountOf(QString cookie) {
    const QuarkHosts at = hosts();
    const HttpReply member = co_await send(cookie, "GET", addressOf(at.api, "member", memberQuery));
    const Json answer = answerOf(member);
    const Json& type = valueAt(dataOf(answer), "member_type");
    // The drive tells strangers little.
    if (!type.is_string())
        throw QuarkFailure::signInNeeded();
    Account account{.isVip = type.get<QString>().contains(QStringLiteral("VIP"))};
    try {
        HttpRequest request{.url = at.web + QStringLiteral("/account/info?fr=pc"), .idleTimeout = 15s};
        request.headers = quarkDesktopHeaders(at, cookie);
        const HttpReply reply = co_await http_.send(std::move(request));
        const Json profile = reply.json().value_or(Json());
        account.userName =
            firstTextOf(valueAt(profile, "data"), {"nickname", "user_name", "userName", "name"});
        account.userAvatar =
            firstTextOf(valueAt(profile, "data"), {"avatar_url", "avatar", "face", "headimg"});
    } catch (const Failure& failure) {
        // Without a name the drive works as well.
        logLine(QStringLiteral("刷新夸克账号资料失败: ") + failure.message());
    }
    co_return account;
}

Task<Json> QuarkSession::memberInfo() {
    const Json answer = co_await getJson("member", memberQuery);
    co_return dataOf(answer);
}

Task<Json> QuarkSession::getJson(QString operation, FormFields query) {
    return ask("GET", addressOf(hosts().api, operation, query));
}

Task<Json> QuarkSession::postJson(QString operation, Json body, FormFields query) {
    return ask("POST", addressOf(hosts().api, operation, query), std::move(body));
}

Task<Json> QuarkSession::postSave(QString operation, Json body) {
    return ask("POST", addressOf(hosts().save, operation, stamp()), std::move(body));
}

FormFields QuarkSession::stamp() const {
    const qint64 now = context_.get<Clock>().now().toMSecsSinceEpoch();
    return {{"__dt", QString::number(now % 9400 + 600)}, {"__t", QString::number(now)}};
}

Task<Json> QuarkSession::ask(QString method, QString url, Json body) {
    const QString cookie = co_await currentCookie();
    if (cookie.isEmpty())
        throw QuarkFailure::signInNeeded();
    const int account = accountKey_;
    const HttpReply reply = co_await send(cookie, method, url, std::move(body));
    if (account == accountKey_)
        renewCookie(reply);
    try {
        co_return answerOf(reply);
    } catch (const QuarkFailure& failure) {
        // Whether the sign-in is over, `initialize` finds out the next time.
        if (account == accountKey_ && failure.kind() == QuarkFailure::Kind::signInNeeded)
            isChecked_ = false;
        throw;
    }
}

Task<HttpReply> QuarkSession::send(QString cookie, QString method, QString url, Json body) {
    HttpRequest request{.method = method, .url = url, .idleTimeout = 30s};
    const bool hasBody = !body.is_null();
    if (hasBody)
        request.body = jsonBytes(body);
    request.headersFor = [at = hosts(), cookie, hasBody](const QString& address) {
        HttpHeaders headers{{"User-Agent", browserAgent}, {"Accept-Language", "zh-CN,zh;q=0.9"}};
        if (hasBody)
            headers.set("Content-Type", "application/json");
        if (at.isOwnAddress(address)) {
            headers.set("Origin", at.web);
            headers.set("Referer", at.referer());
            headers.set("Cookie", cookie);
        }
        return headers;
    };
    try {
        HttpReply reply = co_await http_.send(std::move(request));
        co_return reply;
    } catch (const Failure& failure) {
        throw QuarkFailure(QuarkFailure::Kind::unreachable, failure.message());
    }
}

void QuarkSession::renewCookie(const HttpReply& reply) {
    static const QString name = QStringLiteral("__puus=");
    for (const QString& part : readSetCookies(reply)) {
        if (!part.startsWith(name) || part == name)
            continue;
        const QString renewed = withRenewedPart(cookie_, part.mid(name.size()));
        if (renewed == cookie_)
            continue;
        cookie_ = renewed;
        cache_.writeCookie(cookie_);
    }
}

HttpHeaders QuarkSession::mediaHeaders(const QString& url) const {
    const QuarkHosts at = hosts();
    HttpHeaders headers{{"User-Agent", browserAgent}, {"Referer", at.referer()}};
    if (QuarkHosts::isSafe(url))
        headers.set("Cookie", cookie_);
    return headers;
}
