#include "app/sources/bilibili/bilibili_links.h"
#include "app/sources/bilibili/bilibili_parser.h"
#include "app/sources/bilibili/play_streams.h"
#include "app/sources/bilibili/wbi_signing.h"
#include "platform/text/log.h"

/// The half of BilibiliParser that knows series and films.

namespace {

const QString playProblem = QStringLiteral("获取番剧播放地址失败: ");

/// The site's own reason with its number, by which a blocked region is known.
QString reasonIn(const Json& refusal) {
    return QStringLiteral("%1 %2").arg(intAt(refusal, "code")).arg(textAt(refusal, "message"));
}

QString episodeNameOf(const Json& episode, int number) {
    for (const char* key : {"long_title", "name", "title"})
        if (valueAt(episode, key).is_string())
            return textAt(episode, key);
    return QStringLiteral("第%1集").arg(number);
}

BilibiliVideoPart partOf(const Json& episode, int number) {
    return {.name = episodeNameOf(episode, number),
            .seconds = int(intAt(episode, "duration") / 1000),
            .cid = intAt(episode, "cid"),
            .episodeId = intAt(episode, "id"),
            .isLocked = textAt(episode, "badge") == QStringLiteral("会员")};
}

} // namespace

bool isRegionBlockedError(const QString& message) {
    return message.contains(QLatin1String("-10403")) || message.contains(QStringLiteral("地区不可观看"));
}

Task<BilibiliVideoInfo> BilibiliParser::parseBangumi(QString link, int quality, BilibiliCaller caller) {
    const Json season = co_await fetchSeason(link, caller);
    BilibiliVideoInfo series{.title = textAt(season, "title", QStringLiteral("未知标题")),
                             .coverUrl = textAt(season, "cover", textAt(valueAt(season, "new_ep"), "cover")),
                             .authorName = textAt(season, "origin_name")};
    for (const Json& other : listAt(season, "seasons"))
        series.seasons.push_back({QString::number(intAt(other, "season_id")),
                                  textAt(other, "season_title", QStringLiteral("未知"))});
    series.seasonId = QString::number(intAt(season, "season_id"));
    if (!series.seasons.empty() && std::ranges::find(series.seasons, series.seasonId,
                                                     &BilibiliVideoInfo::Season::id) == series.seasons.end())
        series.seasonId = series.seasons.front().id;
    const qint64 wanted = bangumiIdsFromLink(link)->episode.toLongLong();
    for (const Json& episode : listAt(season, "episodes")) {
        series.parts.push_back(partOf(episode, int(series.parts.size()) + 1));
        if (!series.parts.back().isEpisode())
            throw Failure(playProblem + QStringLiteral("剧集信息不完整"));
        if (wanted > 0 && series.parts.back().episodeId == wanted)
            series.resolvedPart = int(series.parts.size()) - 1;
    }
    if (series.parts.empty())
        throw Failure(QStringLiteral("没有找到剧集"));
    const BilibiliVideoPart meant = series.parts[size_t(series.resolvedPart)];
    const BilibiliStreams streams =
        co_await fetchBangumiPlayData(meant.cid, meant.episodeId, quality, caller);
    BilibiliVideoPart& resolved = series.parts[size_t(series.resolvedPart)];
    resolved.videoUrl = streams.videoUrl;
    resolved.audioUrl = streams.audioUrl;
    series.qualities = streams.qualities;
    co_return series;
}

Task<Json> BilibiliParser::fetchSeason(QString link, BilibiliCaller caller) {
    const std::optional<BangumiIds> ids = bangumiIdsFromLink(link);
    if (!ids)
        throw Failure(QStringLiteral("无法从 URL 中提取番剧 ID"));
    logLine(QStringLiteral("解析番剧: ep_id=%1, ss_id=%2").arg(ids->episode, ids->season));
    const QString query = ids->episode.isEmpty() ? "season_id=" + ids->season : "ep_id=" + ids->episode;
    const Json answer = co_await ask(requestTo("/pgc/view/web/season?" + query, caller),
                                     QStringLiteral("获取番剧信息失败: "));
    co_return valueAt(answer, "result");
}

Task<BilibiliStreams> BilibiliParser::resolveBangumiEpisode(qint64 cid, qint64 episodeId, int quality,
                                                            BilibiliCaller caller) {
    return fetchBangumiPlayData(cid, episodeId, quality, std::move(caller));
}

Task<BilibiliStreams> BilibiliParser::fetchBangumiPlayData(qint64 cid, qint64 episodeId, int quality,
                                                           BilibiliCaller caller) {
    Json info = co_await fetchBangumiVideoInfo(cid, episodeId, quality, caller);
    const std::vector<BilibiliQuality> offered = bangumiStreams(info, quality).qualities;
    for (const int lower : lowerQualities(info, quality)) {
        if (!isInPieces(info))
            break;
        logLine(QStringLiteral("番剧 qn=%1 分为多段，改用 %2").arg(quality).arg(lower));
        quality = lower;
        info = co_await fetchBangumiVideoInfo(cid, episodeId, quality, caller);
    }
    BilibiliStreams streams = bangumiStreams(info, quality);
    streams.qualities = offered;
    const auto found = [](const QString& url) { return url.isEmpty() ? "为空" : "已获取"; };
    logLine(QStringLiteral("番剧播放地址结果: videoUrl=%1, audioUrl=%2")
                .arg(found(streams.videoUrl), found(streams.audioUrl)));
    co_return streams;
}

Task<Json> BilibiliParser::fetchBangumiVideoInfo(qint64 cid, qint64 episodeId, int quality,
                                                 BilibiliCaller caller) {
    try {
        const Json info = co_await fetchPlayview(episodeId, quality, caller);
        co_return info;
    } catch (const Failure& failure) {
        if (isRegionBlockedError(failure.message()))
            throw;
        logLine(QStringLiteral("playview 获取失败，回退 pgc v2 playurl: ") + failure.message());
    }
    const QString path =
        QStringLiteral("/pgc/player/web/v2/playurl?cid=%1&ep_id=%2&qn=%3&fnval=16&fnver=0&fourk=1")
            .arg(cid)
            .arg(episodeId)
            .arg(quality);
    const Json answer = co_await ask(requestTo(path, caller), playProblem);
    co_return valueAt(valueAt(answer, "result"), "video_info");
}

Task<Json> BilibiliParser::fetchPlayview(qint64 episodeId, int quality, BilibiliCaller caller) {
    const QString key = co_await fetchWbiMixinKey();
    if (key.isEmpty())
        throw Failure(QStringLiteral("获取 WBI 密钥失败"));
    HttpHeaders headers = caller.headers.value_or(jar_.headers());
    QString cookie = headers.value("Cookie");
    FormFields query{
        {"x-bili-locale-json", R"({"c_locale":{"language":"zh-Hans"},"always_translate":false})"},
        {"x-bili-device-req-json",
         R"({"platform":"web","device":"pc","spmid":"666.25","mobi_app":"web_cn"})"}};
    if (const QString csrf = cookieValue(cookie, "bili_jct").value_or(QString()); !csrf.isEmpty())
        query.emplace_back("csrf", csrf);
    query = wbiSign(std::move(query), key, clock_.now().toSecsSinceEpoch());
    if (!cookieValue(cookie, "buvid3"))
        cookie += (cookie.isEmpty() ? "buvid3=" : "; buvid3=") + jar_.deviceBuvid3();
    headers.set("Cookie", cookie);
    headers.set("Content-Type", "application/json");
    const Json video{
        {"bvid", nullptr}, {"cid", nullptr}, {"ogv_season_id", nullptr}, {"ogv_episode_id", episodeId}};
    const Json player{{"fnver", 0}, {"fnval", 16}, {"drm_tech_type", 0}, {"app_id", 100}};
    const Json body{{"scene", "normal"},
                    {"video_index", video},
                    {"video_param", {{"qn", quality}}},
                    {"player_param", player}};
    HttpRequest request = requestTo("/ogv/player/playview?" + queryText(query), caller);
    request.method = "POST";
    request.headers = headers;
    request.body = jsonBytes(body);
    const HttpReply reply = co_await http_.send(std::move(request));
    logLine(QStringLiteral("番剧 playview 响应: %1").arg(reply.status));
    if (reply.status != 200)
        throw Failure(playProblem + QStringLiteral("HTTP %1").arg(reply.status));
    const Json answer = reply.json().value_or(Json());
    if (intAt(answer, "code", -1) != 0)
        throw Failure(playProblem + reasonIn(answer));
    const Json& data = valueAt(answer, "data");
    const Json& info = valueAt(data, "video_info");
    if (info.is_object()) {
        if (textAt(data, "play_video_type", textAt(info, "play_video_type")) == QLatin1String("preview"))
            logLine(QStringLiteral("番剧当前账号只能试看（未登录/非大会员/单片付费未购买）"));
        co_return info;
    }
    const Json& reason = valueAt(data, "not_playable_reason");
    throw Failure(playProblem + (reason.is_object() ? reasonIn(reason) : QStringLiteral("无 video_info")));
}
