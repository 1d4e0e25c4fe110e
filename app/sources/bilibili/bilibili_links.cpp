#include "app/sources/bilibili/bilibili_links.h"

#include "app/sources/bilibili/bilibili_hosts.h"
#include "platform/text/url_text.h"

#include <QRegularExpression>
#include <QUrlQuery>

namespace {

const QString partMark = QStringLiteral("#part=");

QString firstMatch(const char* pattern, const QString& text, int group = 0) {
    return QRegularExpression(QLatin1String(pattern)).match(text).captured(group);
}

bool isOn(const QString& link, const QString& domain) { return hostMatchesDomain(urlHost(link), domain); }

/// Some short links name the episode themselves.
QString bangumiLinkFromShortLink(const QString& link) {
    if (!isShortBilibiliLink(link))
        return {};
    const QString id = firstMatch("/((?:ep|ss)\\d+)(?:[/?#]|$)", link, 1);
    return id.isEmpty() ? QString() : bangumiLink(id);
}

} // namespace

std::optional<QString> extractBilibiliLink(const QString& text) {
    for (const char* own :
         {"https?://(?:www\\.)?bilibili\\.com/bangumi/play/(?:ep|ss)\\d+",
          "https?://(?:www\\.)?bilibili\\.com/video/[a-z0-9]+", "https?://b23\\.tv/[a-z0-9]+"}) {
        const QRegularExpression pattern(QLatin1String(own), QRegularExpression::CaseInsensitiveOption);
        if (const auto match = pattern.match(text); match.hasMatch())
            return match.captured();
    }
    static const QRegularExpression any("https?://[a-z0-9.-]+\\.[a-z]{2,}/[a-z0-9/_-]+",
                                        QRegularExpression::CaseInsensitiveOption);
    QString longest;
    for (auto matches = any.globalMatch(text); matches.hasNext();)
        if (const QString link = matches.next().captured(); link.size() >= longest.size())
            longest = link;
    if (longest.isEmpty())
        return std::nullopt;
    return longest.startsWith(QLatin1String("http://")) ? "https://" + longest.mid(7) : longest;
}

bool isBilibiliLink(const QString& link) {
    return isOn(link, QStringLiteral("bilibili.com")) || isShortBilibiliLink(link);
}

bool isShortBilibiliLink(const QString& link) { return isOn(link, QStringLiteral("b23.tv")); }

bool isBilibiliFilmLink(const QString& link) {
    return isBilibiliLink(link) && !isOn(link, QStringLiteral("live.bilibili.com"));
}

bool isBangumiLink(const QString& link) {
    static const QRegularExpression id("ep\\d+|ss\\d+");
    return !link.contains(QLatin1String("/video/BV")) &&
           (link.contains(QLatin1String("/bangumi/play/")) || link.contains(id));
}

std::optional<BangumiIds> bangumiIdsFromLink(const QString& link) {
    if (const QString episode = firstMatch("ep(\\d+)", link, 1); !episode.isEmpty())
        return BangumiIds{episode, {}};
    if (const QString season = firstMatch("ss(\\d+)", link, 1); !season.isEmpty())
        return BangumiIds{{}, season};
    return std::nullopt;
}

QString extractBvid(const QString& text) { return firstMatch("BV[a-zA-Z0-9]+", text); }

QString videoQueryOf(const QString& link) {
    if (const QString bvid = extractBvid(link); !bvid.isEmpty())
        return "bvid=" + bvid;
    const QString number = firstMatch("/video/[aA][vV](\\d+)", link, 1);
    return number.isEmpty() ? QString() : "aid=" + number;
}

QString bilibiliVideoLink(const QString& bvid) { return BilibiliHosts::webOrigin + "/video/" + bvid; }

QString bangumiLink(const QString& id) { return BilibiliHosts::webOrigin + "/bangumi/play/" + id; }

QString shortLinkTarget(const QString& link, const QString& reached, const QString& page) {
    const QString target = reached.trimmed();
    for (const QString& candidate : {link, target})
        if (const QString series = bangumiLinkFromShortLink(candidate); !series.isEmpty())
            return series;
    if (!target.isEmpty() && !isShortBilibiliLink(target))
        return target;
    if (const QString bvid = extractBvid(page); !bvid.isEmpty())
        return bilibiliVideoLink(bvid);
    return target.isEmpty() ? link : target;
}

QString BangumiSource::text() const {
    return QStringLiteral("bilibili://bangumi?ep_id=%1&cid=%2&quality=%3")
        .arg(episodeId)
        .arg(cid)
        .arg(quality);
}

std::optional<BangumiSource> BangumiSource::of(const QString& text) {
    if (!text.startsWith(QLatin1String("bilibili://")))
        return std::nullopt;
    const QUrlQuery query(text.section('?', 1));
    BangumiSource source{query.queryItemValue("ep_id").toLongLong(),
                         query.queryItemValue("cid").toLongLong()};
    if (source.episodeId <= 0 || source.cid <= 0)
        return std::nullopt;
    if (const int quality = query.queryItemValue("quality").toInt(); quality > 0)
        source.quality = quality;
    return source;
}

QString PartSource::text() const {
    return link.isEmpty() ? QString() : link.section('#', 0, 0) + partMark + QString::number(number);
}

PartSource PartSource::of(const QString& text) {
    const qsizetype mark = text.indexOf(partMark);
    bool isNumber = false;
    const int number = mark < 0 ? 1 : text.mid(mark + partMark.size()).toInt(&isNumber);
    return {mark < 0 ? text : text.left(mark), isNumber ? number : 1};
}
