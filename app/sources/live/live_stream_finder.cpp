#include "app/sources/live/live_stream_finder.h"

#include "app/sources/bilibili/bilibili_hosts.h"
#include "app/sources/bilibili/bilibili_links.h"
#include "app/sources/bilibili/wbi_signing.h"
#include "app/sources/live/douyin_streams.h"
#include "platform/text/log.h"

#include <QRegularExpression>

namespace {

constexpr OutsideHost livePages{"douyin_live", "https://live.douyin.com"};
constexpr OutsideHost webcast{"douyin_webcast", "https://webcast.amemv.com"};
constexpr OutsideHost shortLinks{"douyin_short", "https://v.douyin.com"};
/// Douyin may be asked four times in a row.
constexpr milliseconds patience = 8s;

HttpHeaders browserHeaders() {
    return {{"User-Agent", "Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) "
                           "Chrome/125.0.0.0 Safari/537.36 Edg/125.0.1901.188"}};
}

bool isNumber(const QString& text) {
    static const QRegularExpression digits("^[0-9]+$");
    return digits.match(text).hasMatch() && !text.endsWith('\n');
}

QString firstMatch(const char* pattern, const QString& text, int group = 0) {
    return QRegularExpression(QLatin1String(pattern)).match(text).captured(group);
}

} // namespace

Task<HttpReply> LiveStreamFinder::get(QString url, HttpHeaders headers) {
    HttpRequest request{.url = url, .headers = headers, .timeout = patience};
    const HttpReply reply = co_await http_.send(std::move(request));
    co_return reply;
}

Task<LiveStream> LiveStreamFinder::findBilibili(QString input) {
    QString room = input;
    if (!isNumber(input))
        room = co_await resolveBilibiliLiveShareLink(input);
    const QString address = addressOf(context_, BilibiliHosts::live) + "/room/v1/Room/playUrl?cid=" + room;
    const HttpReply reply = co_await get(address + "&platform=h5", HttpHeaders());
    if (reply.status != 200)
        throw Failure(QStringLiteral("获取直播信息失败，状态码: %1").arg(reply.status));
    const Json answer = reply.json().value_or(Json());
    if (intAt(answer, "code", -1) != 0)
        throw Failure(QStringLiteral("API返回错误: ") +
                      textAt(answer, "message", QStringLiteral("未知错误")));
    const Json& data = valueAt(answer, "data");
    const Json& addresses = listAt(data, "durl");
    const QString url = addresses.empty() ? QString() : textAt(addresses.front(), "url");
    if (url.isEmpty())
        throw Failure(QStringLiteral("未找到直播流地址"));
    co_return LiveStream{url, data};
}

Task<QString> LiveStreamFinder::resolveBilibiliLiveShareLink(QString text) {
    QString link = firstMatch("https?://[^\\s\\]]+", text);
    if (link.isEmpty())
        link = "https://" + text;
    static const QRegularExpression foreignSigns("[^A-Za-z0-9_.\\-/:?&=]");
    link.remove(foreignSigns);
    if (!isBilibiliLink(link))
        throw Failure(QStringLiteral("无效的哔哩哔哩直播间ID或分享链接"));
    if (isShortBilibiliLink(link)) {
        try {
            link = co_await bilibili_.resolveShortLink(link);
        } catch (const HttpTimeoutError&) {
            throw Failure(QStringLiteral("解析分享链接超时"));
        } catch (const Failure& failure) {
            throw Failure(QStringLiteral("解析分享链接失败: ") + failure.message());
        }
    }
    const QString room = firstMatch("live\\.bilibili\\.com/(?:[a-z]\\w*/)*([0-9]+)", link, 1);
    if (room.isEmpty())
        throw Failure(QStringLiteral("解析分享链接失败: 链接里没有直播间"));
    co_return room;
}

Task<LiveStream> LiveStreamFinder::findDouyin(QString input, QString format) {
    const QString problem = QStringLiteral("解析抖音直播失败: ");
    try {
        QString room = input;
        if (!isNumber(input))
            room = co_await roomIdFromLink(input);
        if (room.isEmpty())
            throw Failure(QStringLiteral("获取播放链接失败: 无法解析房间ID"));
        const Json details = co_await fetchRoomDetails(room);
        const DouyinStreamMap streams = extractStreams(details);
        if (streams.isEmpty())
            throw Failure(QStringLiteral("获取播放链接失败: 未找到播放链接，可能直播已结束"));
        co_return LiveStream{pickStreamUrl(streams, format), Json()};
    } catch (const Failure& failure) {
        throw Failure(problem + failure.message());
    }
}

Task<QString> LiveStreamFinder::roomIdFromLink(QString link) {
    // A short link may lead to another one, though not for ever.
    for (int hops = 0; hops < 5; ++hops) {
        if (const QString room = douyinRoomIn(link); !room.isEmpty())
            co_return room;
        const QString shortLink = firstMatch("https?://v\\.douyin\\.com/[A-Za-z0-9_\\-]+/?", link);
        if (shortLink.isEmpty())
            break;
        link = co_await followShortLink(shortLink);
    }
    co_return QString();
}

Task<QString> LiveStreamFinder::followShortLink(QString link) {
    HttpRequest request{.url = addressOf(context_, shortLinks) + '/' + link.section('/', 3),
                        .headers = browserHeaders(),
                        .timeout = patience,
                        .maxRedirects = 0};
    try {
        const HttpReply reply = co_await http_.send(std::move(request));
        const QString target = reply.headers.value("Location");
        if (reply.status >= 300 && reply.status < 400 && !target.isEmpty())
            co_return target;
        co_return firstMatch("https://live\\.douyin\\.com/[A-Za-z0-9_]+", reply.text());
    } catch (const Failure& failure) {
        logLine(QStringLiteral("获取重定向URL时出错: ") + failure.message());
    }
    co_return QString();
}

Task<QString> LiveStreamFinder::fetchCookies(QString room) {
    HttpRequest request{.method = "HEAD",
                        .url = addressOf(context_, livePages) + '/' + room,
                        .headers = browserHeaders(),
                        .timeout = patience};
    QStringList kept;
    try {
        const HttpReply reply = co_await http_.send(std::move(request));
        for (const auto& [name, value] : reply.headers) {
            if (name.compare(QLatin1String("set-cookie"), Qt::CaseInsensitive) != 0)
                continue;
            const QString cookie = value.section(';', 0, 0).trimmed();
            for (const char* wanted : {"ttwid", "__ac_nonce", "msToken"})
                if (cookie.startsWith(QLatin1String(wanted)))
                    kept.append(cookie);
        }
    } catch (const Failure& failure) {
        logLine(QStringLiteral("获取Cookie失败: ") + failure.message());
    }
    co_return kept.join(QStringLiteral("; "));
}

Task<Json> LiveStreamFinder::fetchRoomDetails(QString room) {
    const QString cookies = co_await fetchCookies(room);
    try {
        const Json details = co_await fetchRoomViaApi(room, cookies);
        co_return details;
    } catch (const Failure& failure) {
        logLine(QStringLiteral("API方法失败，尝试HTML解析: ") + failure.message());
    }
    try {
        const Json details = co_await fetchRoomViaPage(room, cookies);
        co_return details;
    } catch (const Failure& failure) {
        throw Failure(QStringLiteral("获取播放链接失败: 获取房间详情失败: ") + failure.message());
    }
}

Task<Json> LiveStreamFinder::fetchRoomViaApi(QString room, QString cookies) {
    HttpHeaders headers = browserHeaders();
    headers.set("Cookie", cookies);
    headers.set("Accept", "application/json, text/plain, */*");
    const FormFields reflow{{"type_id", "0"},
                            {"live_id", "1"},
                            {"room_id", room},
                            {"sec_user_id", ""},
                            {"version_code", "99.99.99"},
                            {"app_id", "6383"}};
    try {
        const HttpReply reply = co_await get(
            addressOf(context_, webcast) + "/webcast/room/reflow/info/?" + queryText(reflow), headers);
        const Json answer = reply.json().value_or(Json());
        // It knows the rooms of shared links; for others it has an excuse there.
        if (const Json& data = valueAt(answer, "data");
            reply.status == 200 && !extractStreams(data).isEmpty())
            co_return data;
    } catch (const Failure& failure) {
        logLine(QStringLiteral("Webcast API失败: ") + failure.message());
    }
    const FormFields enter{{"aid", "6383"},
                           {"app_name", "douyin_web"},
                           {"live_id", "1"},
                           {"device_platform", "web"},
                           {"enter_from", "web_live"},
                           {"web_rid", room},
                           {"room_id_str", ""},
                           {"enter_source", ""},
                           {"Room-Enter-User-Login-Ab", "0"},
                           {"is_need_double_stream", "false"},
                           {"cookie_enabled", "true"},
                           {"screen_width", "1980"},
                           {"screen_height", "1080"},
                           {"browser_language", "zh-CN"},
                           {"browser_platform", "Win32"},
                           {"browser_name", "Edge"},
                           {"browser_version", "125.0.0.0"}};
    const QString pages = addressOf(context_, livePages);
    headers.set("Referer", QLatin1String(livePages.address) + '/' + room);
    const HttpReply reply = co_await get(pages + "/webcast/room/web/enter/?" + queryText(enter), headers);
    if (reply.status != 200)
        throw Failure(QStringLiteral("API请求失败: %1").arg(reply.status));
    const std::optional<Json> answer = reply.json();
    if (!answer)
        throw Failure(QStringLiteral("API返回空内容"));
    if (intAt(*answer, "status_code", -1) != 0)
        throw Failure(QStringLiteral("API返回错误: ") + textAt(*answer, "message"));
    const Json& rooms = listAt(valueAt(*answer, "data"), "data");
    co_return rooms.empty() ? Json::object() : valueAt(rooms.front(), "stream_url");
}

Task<Json> LiveStreamFinder::fetchRoomViaPage(QString room, QString cookies) {
    HttpHeaders headers = browserHeaders();
    headers.set("Cookie", cookies);
    headers.set("Referer", "https://www.douyin.com");
    const HttpReply reply = co_await get(addressOf(context_, livePages) + '/' + room, headers);
    if (reply.status != 200)
        throw Failure(QStringLiteral("HTML请求失败: %1").arg(reply.status));
    co_return streamObjectFromPage(QString::fromUtf8(reply.body));
}
