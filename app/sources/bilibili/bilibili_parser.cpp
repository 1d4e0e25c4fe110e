#include "app/sources/bilibili/bilibili_parser.h"

#include "app/sources/bilibili/bilibili_hosts.h"
#include "app/sources/bilibili/bilibili_links.h"
#include "app/sources/bilibili/play_streams.h"
#include "app/sources/bilibili/wbi_signing.h"
#include "platform/async/in_parallel.h"
#include "platform/text/log.h"

namespace {

constexpr size_t questionsAtOnce = 4;
constexpr milliseconds patience = 10s;
constexpr milliseconds keyLasts = 6h;

} // namespace

BilibiliParser::BilibiliParser(AppContext& context, HttpClient& http, BilibiliCookieJar& jar, Clock& clock)
    : context_(context)
    , http_(http)
    , jar_(jar)
    , clock_(clock) {}

HttpRequest BilibiliParser::requestTo(const QString& path, const BilibiliCaller& caller) const {
    return {.url = addressOf(context_, BilibiliHosts::api) + path,
            .headers = caller.headers.value_or(jar_.headers()),
            .timeout = patience,
            .cancel = caller.cancel};
}

Task<Json> BilibiliParser::ask(HttpRequest request, QString problem) {
    const HttpReply reply = co_await http_.send(std::move(request));
    if (reply.status != 200)
        throw Failure(problem + QStringLiteral("HTTP %1").arg(reply.status));
    Json answer = reply.json().value_or(Json());
    if (const qint64 code = intAt(answer, "code", -1); code != 0)
        throw Failure(problem + textAt(answer, "message", QString::number(code)));
    co_return answer;
}

Task<BilibiliVideoInfo> BilibiliParser::parseVideo(QString link, int quality,
                                                   std::optional<CancelToken> cancel) {
    try {
        if (isShortBilibiliLink(link))
            link = co_await resolveShortLink(link);
        const BilibiliCaller caller{{}, cancel};
        if (isBangumiLink(link)) {
            BilibiliVideoInfo series = co_await parseBangumi(link, quality, caller);
            co_return series;
        }
        const Json view = co_await fetchVideoView(videoQueryOf(link), cancel);
        BilibiliVideoInfo video{.title = textAt(view, "title"),
                                .coverUrl = textAt(view, "pic"),
                                .authorName = textAt(valueAt(view, "owner"), "name")};
        struct Page {
            Json record;
            int number;
        };
        std::vector<Page> pages;
        for (const Json& page : listAt(view, "pages"))
            pages.push_back({page, int(pages.size()) + 1});
        const QString bvid = textAt(view, "bvid", extractBvid(link));
        const auto parse = [this, bvid, quality, caller](Page page) {
            return parsePart(bvid, page.record, page.number, quality, caller);
        };
        const auto parsing = inParallel(questionsAtOnce, pages, parse);
        const std::vector<Part> parsed = co_await parsing;
        for (const Part& one : parsed)
            video.parts.push_back(one.part);
        if (!parsed.empty())
            video.qualities = parsed.front().qualities;
        co_return video;
    } catch (const Failure& failure) {
        logLine(QStringLiteral("B站视频解析失败: ") + failure.message());
        throw;
    }
}

Task<BilibiliParser::Part> BilibiliParser::parsePart(QString bvid, Json page, int number, int quality,
                                                     BilibiliCaller caller) {
    const BilibiliStreams streams = co_await fetchPlayUrl(bvid, intAt(page, "cid"), quality, caller);
    const Json& size = valueAt(page, "dimension");
    Part parsed;
    parsed.part = {.name = textAt(page, "part", QStringLiteral("第%1P").arg(number)),
                   .seconds = int(intAt(page, "duration")),
                   .videoUrl = streams.videoUrl,
                   .audioUrl = streams.audioUrl};
    if (size.is_object())
        parsed.part.resolution = QStringLiteral("%1x%2").arg(intAt(size, "width")).arg(intAt(size, "height"));
    parsed.qualities = streams.qualities;
    co_return parsed;
}

Task<QString> BilibiliParser::resolveShortLink(QString link) {
    const QString problem = QStringLiteral("解析短链接失败: ");
    HttpRequest request{.method = "HEAD",
                        .url = addressOf(context_, BilibiliHosts::shortLinks) + '/' + link.section('/', 3),
                        .headers = bilibiliDefaultHeaders(),
                        .timeout = patience};
    try {
        const HttpReply reply = co_await http_.send(request);
        const QString target = shortLinkTarget(link, reply.url == request.url ? link : reply.url);
        if (target != link)
            co_return target;
    } catch (const Failure& failure) {
        logLine(problem + failure.message());
    }
    request.method = "GET";
    try {
        const HttpReply reply = co_await http_.send(request);
        co_return shortLinkTarget(link, reply.url == request.url ? link : reply.url, reply.text());
    } catch (const Failure& failure) {
        throw Failure(problem + failure.message());
    }
}

Task<Json> BilibiliParser::fetchVideoView(QString query, std::optional<CancelToken> cancel) {
    if (query.isEmpty())
        throw Failure(QStringLiteral("无法从 URL 中提取 BVID"));
    const BilibiliCaller anybody{bilibiliDefaultHeaders(), cancel};
    const Json answer = co_await ask(requestTo("/x/web-interface/view?" + query, anybody),
                                     QStringLiteral("获取视频信息失败: "));
    co_return valueAt(answer, "data");
}

Task<BilibiliStreams> BilibiliParser::fetchPlayUrl(QString bvid, qint64 cid, int quality,
                                                   BilibiliCaller caller) {
    const bool isKnown = caller.headers || jar_.isLoggedIn();
    const QString path = QStringLiteral("/x/player/playurl?otype=json&fnver=0&fnval=1&player=2&qn=%1&bvid=%2&"
                                        "cid=%3&platform=html5&high_quality=1")
                             .arg(quality)
                             .arg(bvid)
                             .arg(cid);
    const Json answer = co_await ask(requestTo(path, caller), QStringLiteral("获取播放地址失败: "));
    co_return videoStreams(valueAt(answer, "data"), quality, isKnown);
}

Task<BilibiliStreams> BilibiliParser::resolvePartAddress(QString link, int part, BilibiliCaller caller) {
    constexpr int usualQuality = 64;
    try {
        if (isShortBilibiliLink(link))
            link = co_await resolveShortLink(link);
        const Json view = co_await fetchVideoView(videoQueryOf(link), caller.cancel);
        const Json& pages = listAt(view, "pages");
        if (part < 0 || size_t(part) >= pages.size())
            throw Failure(QStringLiteral("分P索引超出范围: %1 / %2").arg(part).arg(pages.size()));
        const qint64 cid = intAt(pages[size_t(part)], "cid");
        const QString bvid = textAt(view, "bvid", extractBvid(link));
        const BilibiliStreams streams = co_await fetchPlayUrl(bvid, cid, usualQuality, caller);
        co_return streams;
    } catch (const Failure& failure) {
        logLine(QStringLiteral("B站分P解析失败: ") + failure.message());
        throw;
    }
}

Task<QString> BilibiliParser::fetchWbiMixinKey() {
    if (!mixinKey_.isEmpty() && clock_.elapsed() - mixinKeyAt_ < keyLasts)
        co_return mixinKey_;
    HttpRequest request{.url = addressOf(context_, BilibiliHosts::api) + "/x/web-interface/nav",
                        .headers = bilibiliDefaultHeaders(),
                        .timeout = 8s};
    const HttpReply reply = co_await http_.send(std::move(request));
    // Who is not signed in is told so, and gets the key all the same.
    const Json answer = reply.json().value_or(Json());
    const QString key = wbiMixinKey(valueAt(valueAt(answer, "data"), "wbi_img"));
    if (!key.isEmpty()) {
        mixinKey_ = key;
        mixinKeyAt_ = clock_.elapsed();
    }
    co_return key;
}
