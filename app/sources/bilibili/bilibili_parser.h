#pragma once

#include "app/sources/bilibili/bilibili_cookie_jar.h"
#include "app/sources/bilibili/video_info.h"

/// As whom the site is asked, and until when.
struct BilibiliCaller {
    /// Those of the person when there are none.
    std::optional<HttpHeaders> headers;
    std::optional<CancelToken> cancel;
};

/// Turns links of the site into what can be played. App-wide. Everything fails with a text for the person.
class BilibiliParser : public QObject {
    Q_OBJECT

public:
    BilibiliParser(AppContext& context, HttpClient& http, BilibiliCookieJar& jar, Clock& clock);

    /// A video with the addresses of all its parts, or a series with those of the episode that is meant.
    Task<BilibiliVideoInfo> parseVideo(QString link, int quality, std::optional<CancelToken> cancel = {});

    /// What a short link stands for.
    Task<QString> resolveShortLink(QString link);
    /// One part of a video anew, counted from 0.
    Task<BilibiliStreams> resolvePartAddress(QString link, int part, BilibiliCaller caller);
    Task<BilibiliStreams> resolveBangumiEpisode(qint64 cid, qint64 episodeId, int quality,
                                                BilibiliCaller caller);

    /// What signed requests are signed with; empty when the site tells none.
    Task<QString> fetchWbiMixinKey();

private:
    Task<Json> fetchVideoView(QString query, std::optional<CancelToken> cancel);
    Task<BilibiliStreams> fetchPlayUrl(QString bvid, qint64 cid, int quality, BilibiliCaller caller);
    struct Part {
        BilibiliVideoPart part;
        std::vector<BilibiliQuality> qualities;
    };
    /// `number` counts from 1.
    Task<Part> parsePart(QString bvid, Json page, int number, int quality, BilibiliCaller caller);

    Task<BilibiliVideoInfo> parseBangumi(QString link, int quality, BilibiliCaller caller);
    Task<Json> fetchSeason(QString link, BilibiliCaller caller);
    Task<BilibiliStreams> fetchBangumiPlayData(qint64 cid, qint64 episodeId, int quality,
                                               BilibiliCaller caller);
    Task<Json> fetchBangumiVideoInfo(qint64 cid, qint64 episodeId, int quality, BilibiliCaller caller);
    Task<Json> fetchPlayview(qint64 episodeId, int quality, BilibiliCaller caller);

    /// The answer when its "code" is 0; else fails with `problem` and the site's own words.
    Task<Json> ask(HttpRequest request, QString problem);
    HttpRequest requestTo(const QString& path, const BilibiliCaller& caller) const;

    AppContext& context_;
    HttpClient& http_;
    BilibiliCookieJar& jar_;
    Clock& clock_;
    QString mixinKey_;
    milliseconds mixinKeyAt_{};
};

/// The episode does not play where this machine is, and nothing helps against that.
bool isRegionBlockedError(const QString& message);
