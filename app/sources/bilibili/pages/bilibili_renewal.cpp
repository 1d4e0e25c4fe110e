/*
 * Judges and renews the stored addresses of a room's episodes. bilibiliAddressState() reads the
 * deadlines in the addresses and the time of the last renewal. renewBilibiliEpisode() takes the
 * episode's origin from "base_url", lets findStreams() ask the parser with the headers kept in the
 * room, and returns a changed copy of the entry. It does not store that entry in the room; this is
 * left to the caller.
 */
#include "app/sources/bilibili/pages/bilibili_renewal.h"

#include "app/room/record/room_playlist.h"
#include "app/room/record/room_sources.h"
#include "app/sources/bilibili/bilibili_hosts.h"
#include "app/sources/bilibili/bilibili_links.h"
#include "app/sources/bilibili/bilibili_parser.h"
#include "platform/text/log.h"

#include <QUrlQuery>

namespace {

// An index outside the list gives an empty object, whose address then reads as empty and so as
// over.
Json episodeOf(const Json& room, int episode) {
    const Json episodes = parseRoomEpisodeList(valueAt(room, "video_urls"), textAt(room, "video_url"));
    return episode >= 0 && size_t(episode) < episodes.size() ? episodes[size_t(episode)] : Json::object();
}

/// The room was made with somebody's sign-in, which may see more than one's own.
std::optional<HttpHeaders> headersOf(const Json& room, int episode) {
    const QMap<QString, QString> kept = headersOfEpisode(room, episode);
    QString cookies = kept.value("Cookie");
    if (cookies.isEmpty())
        return std::nullopt;
    if (const QString session = kept.value("SESSDATA"); !session.isEmpty())
        cookies += "; SESSDATA=" + session;
    HttpHeaders headers = bilibiliDefaultHeaders();
    if (const QString agent = kept.value("User-Agent"); !agent.isEmpty())
        headers.set("User-Agent", agent);
    headers.set("Cookie", cookies);
    return headers;
}

Task<BilibiliStreams> findStreams(BilibiliParser& parser, QString origin, BilibiliCaller caller) {
    if (const auto episode = BangumiSource::of(origin))
        return parser.resolveBangumiEpisode(episode->cid, episode->episodeId, episode->quality,
                                            std::move(caller));
    const PartSource part = PartSource::of(origin);
    if (!isBilibiliLink(part.link))
        throw Failure(QStringLiteral("无法从链接提取剧集"));
    // The room's link counts parts from 1 and the parser from 0, so part 1 is asked for as 0.
    return parser.resolvePartAddress(part.link, part.number - 1, std::move(caller));
}

/// Who is in the middle of a film still has to find another place in it.
constexpr qint64 leeway = 10 * 60;

/// Many, for an address that does not say it.
qint64 secondsLeft(const QString& address, const QDateTime& now) {
    bool isNumber = false;
    // With a deadline of 1600 and the clock at 1000 seconds, 600 are left. An address without a
    // deadline gives the largest number, so that in std::min() the other address decides.
    const qint64 deadline = QUrlQuery(address.section('#', 0, 0).section('?', 1))
                                .queryItemValue("deadline")
                                .toLongLong(&isNumber);
    return isNumber ? deadline - now.toSecsSinceEpoch() : std::numeric_limits<qint64>::max();
}

} // namespace

AddressState bilibiliAddressState(const Json& room, int episode, const QDateTime& now) {
    constexpr qint64 longestUse = 90 * 60;
    const Json entry = episodeOf(room, episode);
    const QString video = textAt(entry, "url");
    const QString audio = textAt(entry, "audio_url", textAt(entry, "audioUrl"));
    const qint64 left = std::min(secondsLeft(video, now), secondsLeft(audio, now));
    if (video.isEmpty() || video.startsWith(QLatin1String("bilibili://")) || left <= 0)
        return AddressState::over;
    const auto renewedAt = QDateTime::fromString(textAt(room, "last_url_update"), Qt::ISODate);
    // Fewer than 600 seconds left means ending. Age counts as well, from 5400 seconds after the
    // last renewal, which also covers addresses without a deadline; if that time cannot be read,
    // age is ignored.
    if (left < leeway || (renewedAt.isValid() && renewedAt.secsTo(now) >= longestUse))
        return AddressState::ending;
    // Those of a series come with a sound of their own.
    const bool isSeries =
        BangumiSource::of(baseUrlForEpisode(valueAt(room, "base_url"), episode)).has_value();
    return isSeries && audio.isEmpty() ? AddressState::soundless : AddressState::good;
}

Task<Json> renewBilibiliEpisode(AppContext& context, Json room, int episode) {
    Json entry = episodeOf(room, episode);
    const QString origin = baseUrlForEpisode(valueAt(room, "base_url"), episode);
    const BilibiliCaller caller{headersOf(room, episode), {}};
    try {
        const Task<BilibiliStreams> finding = findStreams(context.get<BilibiliParser>(), origin, caller);
        const BilibiliStreams streams = co_await finding;
        if (streams.videoUrl.isEmpty())
            throw Failure(QStringLiteral("没有播放地址"));
        entry["url"] = streams.videoUrl;
        // bilibiliAddressState() falls back to this spelling, so a leftover would pass for the
        // sound of the new video.
        entry.erase("audioUrl");
        // Sound of its own belongs to the video that it came with.
        if (streams.audioUrl.isEmpty())
            entry.erase("audio_url");
        else
            entry["audio_url"] = streams.audioUrl;
    } catch (const Failure& failure) {
        logLine(QStringLiteral("B站客户端解析第%1集失败: ").arg(episode + 1) + failure.message());
        if (isRegionBlockedError(failure.message()))
            throw NotRenewable(QStringLiteral("当前番剧受地区限制，无法刷新播放地址"));
        // Any other failure goes on to the caller as it came.
        throw;
    }
    co_return entry;
}
