#pragma once

#include <QString>

#include <optional>

/// What a pasted text or a link means, before anything is asked.

/// The address to look into: a series before a video before a short link, else the longest one there is. None
/// for a text without any.
std::optional<QString> extractBilibiliLink(const QString& text);

/// On one of the site's own hosts.
bool isBilibiliLink(const QString& link);
bool isShortBilibiliLink(const QString& link);
/// One that may lead to a video or series: the site's live rooms never do.
bool isBilibiliFilmLink(const QString& link);
/// A series or film with episode ids; a link to a video is none, whatever else it contains.
bool isBangumiLink(const QString& link);

/// One of the two is empty.
struct BangumiIds {
    QString episode;
    QString season;
};
std::optional<BangumiIds> bangumiIdsFromLink(const QString& link);

/// "BV…", or empty.
QString extractBvid(const QString& text);
/// How the site is asked about the link's video: "bvid=BV…", or "aid=1" for an old link. Empty for no video.
QString videoQueryOf(const QString& link);

QString bilibiliVideoLink(const QString& bvid);
/// Of a season ("ss12") or an episode ("ep34").
QString bangumiLink(const QString& id);

/// Where a short link leads: `reached` is the address after its redirects, `page` the text found there.
QString shortLinkTarget(const QString& link, const QString& reached, const QString& page = {});

/// Where a room's episode comes from when that is a series. Its text stands in the room's "base_url".
struct BangumiSource {
    qint64 episodeId = 0;
    qint64 cid = 0;
    int quality = 64;

    QString text() const;
    /// None when it names no episode.
    static std::optional<BangumiSource> of(const QString& text);
};

/// The same for a part of a video: its link and a number counted from 1.
struct PartSource {
    QString link;
    int number = 1;

    QString text() const;
    static PartSource of(const QString& text);
};
