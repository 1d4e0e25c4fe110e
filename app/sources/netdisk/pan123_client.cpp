/*
 * Turns a shared file of drive 123 into addresses to play, signed in with the user's account.
 * getPlaySource runs an attempt: getToken supplies a kept or new token, then the original's
 * download address and the transcoded qualities are asked for separately, so either can fail
 * alone. Replies go through checkPan123Reply, which tells an expired sign-in from other refusals.
 * If an attempt brings nothing and the sign-in had expired, the token is dropped and one more
 * attempt made.
 */
#include "app/sources/netdisk/pan123_client.h"

#include "app/core/api_client.h"
#include "app/sources/netdisk/drive_requests.h"
#include "platform/text/url_text.h"

#include <QUrl>
#include <QUrlQuery>

namespace {

// The line break keeps pairs such as "ab" with "c" and "a" with "bc" apart. Trimming matches what
// signIn sends, so stray spaces around either part do not cause another sign-in.
QString keyOf(const DriveAccount& account) {
    return account.account.trimmed() + '\n' + account.password.trimmed();
}

HttpRequest authorised(HttpRequest request, const QString& token) {
    request.headers.set("Authorization", "Bearer " + token);
    request.headers.set("platform", "android");
    return request;
}

HttpRequest jsonRequest(const AppContext& context, const OutsideHost& host, const QString& path,
                        const Json& body) {
    HttpRequest request = pan123Request(context, host, path);
    request.method = "POST";
    request.body = jsonBytes(body);
    return request;
}

} // namespace

/// What one round of asking has brought.
struct Pan123Client::Attempt {
    std::vector<NetdiskPlayVariant> variants;
    std::exception_ptr failure;
    bool isAuthExpired = false;

    // Must be called from within a catch block, as std::current_exception() is null elsewhere. The
    // first failure is the one kept for the user, but an expired sign-in is noted from a later one
    // too.
    void fail(const Failure& error) {
        if (!failure)
            failure = std::current_exception();
        const auto* refusal = dynamic_cast<const Pan123ApiError*>(&error);
        isAuthExpired |= refusal && refusal->isAuthExpired();
    }
};

HttpRequest pan123Request(const AppContext& context, const OutsideHost& host, const QString& path,
                          const FormFields& query) {
    HttpRequest request = driveRequest(context, host, path, query);
    request.headers.set("User-Agent", "Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 "
                                      "(KHTML, like Gecko) Chrome/133.0.0.0 Safari/537.36");
    request.headers.set("Content-Type", "application/json;charset=UTF-8");
    return request;
}

// Expiry shows in two ways: as HTTP status 401, or as code 401 inside a reply that is otherwise a
// success. Any other code in a successful reply is let through, so callers must look for the field
// they need, as signIn does with the token.
Json checkPan123Reply(const HttpReply& reply) {
    const std::optional<Json> answer = reply.json();
    const QString expired = QStringLiteral("123网盘鉴权已失效");
    if (!answer && reply.status == 401)
        throw Pan123ApiError(expired, 401, true);
    if (!answer)
        throw Failure(QStringLiteral("123网盘接口返回异常"));
    if (!answer->is_object())
        throw Failure(QStringLiteral("123网盘接口返回格式异常"));
    const QString code = anyTextAt(*answer, answer->contains("code") ? "code" : "Code");
    const bool isAuthExpired = reply.status == 401 || code == "401";
    if (reply.isSuccess() && !isAuthExpired)
        return *answer;
    const QString usual =
        reply.isSuccess() ? expired : QStringLiteral("123网盘接口请求失败（%1）").arg(reply.status);
    const QString words = drivesOwnWords(*answer);
    throw Pan123ApiError(words.isEmpty() ? usual : words, reply.status, isAuthExpired);
}

// The real address may sit Base64-encoded in the "params" query item. Without that item, or if
// neither alphabet yields an address, the url comes back unchanged.
QString unwrapPan123Download(const QString& url) {
    const QString packed = QUrlQuery(QUrl(url)).queryItemValue("params", QUrl::FullyDecoded);
    if (packed.isEmpty())
        return url;
    for (const auto alphabet : {QByteArray::Base64UrlEncoding, QByteArray::Base64Encoding}) {
        // Aborting on errors is what gives the second alphabet its turn: a text with "+" or "/"
        // fails as URL-safe Base64 and is then read as the standard kind. Lenient decoding would
        // skip those characters and return wrong bytes.
        const auto decoded = QByteArray::fromBase64Encoding(
            packed.toLatin1(), alphabet | QByteArray::AbortOnBase64DecodingErrors);
        // Anything but an address would be opened as a file.
        if (decoded && !urlOrigin(QString::fromUtf8(*decoded)).isEmpty())
            return QString::fromUtf8(*decoded);
    }
    return url;
}

Task<Json> Pan123Client::send(HttpRequest request) {
    const HttpReply reply = co_await context_.get<HttpClient>().send(request);
    co_return checkPan123Reply(reply);
}

Task<QString> Pan123Client::signIn(DriveAccount account) {
    const Json body{{"passport", account.account.trimmed()},
                    {"password", account.password.trimmed()},
                    {"remember", true}};
    HttpRequest request = jsonRequest(context_, DriveHosts::pan123SignIn, "/api/user/sign_in", body);
    request.headers.set("App-Version", "43");
    request.headers.set("Referer",
                        addressOf(context_, DriveHosts::pan123SignIn) + "/centerlogin?redirect_url=" +
                            queryComponent(addressOf(context_, DriveHosts::pan123)) + "&source_page=website");
    const Json answer = co_await send(request);
    const QString token = anyTextAt(objectAt(answer, "data"), "token");
    if (!token.isEmpty())
        co_return token;
    // checkPan123Reply lets a refusal with a success status and a code other than 401 pass, so a
    // missing token is the sign of failure here.
    const QString words = drivesOwnWords(answer);
    throw Failure(words.isEmpty() ? QStringLiteral("123网盘登录失败") : words);
}

Task<QString> Pan123Client::signInAndKeep(DriveAccount account) {
    const QString token = co_await signIn(account);
    const QDateTime inAnHour = context_.get<Clock>().now().addSecs(3600);
    // The token's own expiry counts if it can be read, otherwise an hour from now. A failed
    // sign-in throws before this and leaves no token behind.
    tokens_.insert(keyOf(account), Token{token, tokenExpiry(token).value_or(inAnHour)});
    co_return token;
}

// Tries the cheapest way first: a kept token that has not expired, then a sign-in already running
// for the same key, and only then a new one.
Task<QString> Pan123Client::getToken(DriveAccount account) {
    if (!account.isComplete())
        throw Failure(QStringLiteral("请先填写123网盘账号和密码"));
    const QString key = keyOf(account);
    const auto known = tokens_.constFind(key);
    if (known != tokens_.cend() && known->expiry > context_.get<Clock>().now())
        co_return known->text;
    const auto running = signIns_.constFind(key);
    // A finished task is replaced, not reused: it either failed, or its token has since expired or
    // been dropped by getPlaySource.
    if (running == signIns_.cend() || running->isDone())
        signIns_.insert(key, signInAndKeep(account));
    // Copied out of the hash before waiting, because another call may insert into signIns_
    // meanwhile and move its entries.
    const Task<QString> signingIn = *signIns_.constFind(key);
    const QString token = co_await signingIn;
    co_return token;
}

Task<QString> Pan123Client::fetchDownloadUrl(ShareFileEntry file, QString token) {
    const Json body{{"ShareKey", file.shareKey},
                    {"FileID", file.fileId},
                    {"S3KeyFlag", file.s3KeyFlag},
                    {"Size", file.size},
                    {"Etag", file.etag}};
    const HttpRequest request =
        authorised(jsonRequest(context_, DriveHosts::pan123, "/b/api/share/download/info", body), token);
    const Json answer = co_await send(request);
    co_return unwrapPan123Download(anyTextAt(objectAt(answer, "data"), "DownloadURL"));
}

Task<std::vector<NetdiskPlayVariant>> Pan123Client::fetchPlayVariants(ShareFileEntry file, QString token) {
    const FormFields query{{"etag", file.etag},
                           {"size", QString::number(file.size)},
                           {"from", "1"},
                           {"shareKey", file.shareKey}};
    const HttpRequest request =
        authorised(pan123Request(context_, DriveHosts::pan123, "/b/api/video/play/info", query), token);
    const Json answer = co_await send(request);
    std::vector<NetdiskPlayVariant> variants;
    for (const Json& item : listAt(objectAt(answer, "data"), "video_play_info")) {
        NetdiskPlayVariant variant;
        variant.url = anyTextAt(item, "url");
        variant.label = anyTextAt(item, "resolution");
        variant.height = int(intAt(item, "height"));
        if (variant.label.isEmpty())
            variant.label = QStringLiteral("转码");
        if (!variant.url.isEmpty())
            variants.push_back(variant);
    }
    // Tallest first, so 1080 comes before 720; equal heights keep the drive's order.
    std::ranges::stable_sort(variants, std::greater(), &NetdiskPlayVariant::height);
    co_return variants;
}

// The token is fetched outside the try blocks, so a failed sign-in ends the whole request at once.
// The two requests after it each have their own block: if the original is refused, the transcoded
// qualities can still be played, and the other way round.
Task<Pan123Client::Attempt> Pan123Client::tryPlaySource(ShareFileEntry file, DriveAccount account) {
    const QString token = co_await getToken(account);
    Attempt attempt;
    try {
        NetdiskPlayVariant original;
        original.label = QStringLiteral("原画");
        original.url = co_await fetchDownloadUrl(file, token);
        if (!original.url.isEmpty())
            attempt.variants.push_back(original);
    } catch (const Failure& failure) {
        attempt.fail(failure);
    }
    try {
        const std::vector<NetdiskPlayVariant> made = co_await fetchPlayVariants(file, token);
        attempt.variants.insert(attempt.variants.end(), made.begin(), made.end());
    } catch (const Failure& failure) {
        attempt.fail(failure);
    }
    co_return attempt;
}

Task<NetdiskPlaySource> Pan123Client::getPlaySource(ShareFileEntry file, DriveAccount account) {
    Attempt attempt = co_await tryPlaySource(file, account);
    if (attempt.variants.empty() && attempt.isAuthExpired) {
        // Without this, getToken would return the same refused token for as long as its noted
        // expiry lies ahead. The second attempt replaces the first entirely, its failure included,
        // and is not followed by a third.
        tokens_.remove(keyOf(account));
        attempt = co_await tryPlaySource(file, account);
    }
    // A kept failure is rethrown with its own type and message. If both requests were answered but
    // held no address, there is none, and the general message below is used.
    if (attempt.variants.empty() && attempt.failure)
        std::rethrow_exception(attempt.failure);
    if (attempt.variants.empty())
        throw Failure(QStringLiteral("未获取到123网盘播放地址"));
    NetdiskPlaySource source;
    // The first variant is the default: the original if its address was found, else the tallest
    // transcoded one.
    source.url = attempt.variants.front().url;
    source.variants = attempt.variants;
    co_return source;
}
