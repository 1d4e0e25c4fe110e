/*
 * Tells media files by the ending of their path, and rewrites addresses as text. normalizeMediaUrl
 * adds a missing scheme and hands playlists and MP4 addresses to normalizeUrlQuery, which rebuilds
 * only what stands between the question mark and the fragment.
 */
#include "platform/web_view/media_address.h"

#include "platform/text/url_text.h"

#include <QUrl>

#include <algorithm>
#include <map>

bool isDirectVideoUrl(const QString& address) {
    constexpr const char* endings[] = {".m3u8", ".mp4", ".flv", ".webm", ".mkv",
                                       ".mov",  ".avi", ".wmv", ".mpd"};
    const QUrl url(address);
    // An address that QUrl cannot parse is compared whole.
    const QString path = url.isValid() ? url.path() : address;
    return std::ranges::any_of(endings, [&](const char* ending) {
        return path.endsWith(QLatin1String(ending), Qt::CaseInsensitive);
    });
}

QString normalizeMediaUrl(QString address) {
    if (address.startsWith(QLatin1String("//")))
        address.prepend(QStringLiteral("https:"));
    const bool isFile = address.contains(QLatin1String(".m3u8")) || address.contains(QLatin1String(".mp4"));
    return isFile ? normalizeUrlQuery(address) : address;
}

QString normalizeUrlQuery(const QString& address) {
    // As text: QUrl would rewrite the rest of the address too.
    const qsizetype fragment = address.indexOf(u'#');
    const qsizetype begin = address.indexOf(u'?');
    // A question mark behind the # belongs to the fragment, so there is no query to rewrite then.
    if (!QUrl(address).isValid() || begin < 0 || (fragment >= 0 && fragment < begin))
        return address;
    const qsizetype end = fragment < 0 ? address.size() : fragment;
    const auto plain = [](QString text) {
        // Plus signs become spaces before the percent codes are read. The other way round, %2B
        // would end as a space too.
        return QUrl::fromPercentEncoding(text.replace(u'+', u' ').toUtf8());
    };
    const auto encoded = [](const QString& text) {
        return queryComponent(text).replace(QLatin1String("%20"), QLatin1String("+"));
    };
    QStringList names;
    std::map<QString, QString> pairs;
    for (const QString& pair : address.mid(begin + 1, end - begin - 1).split(u'&', Qt::SkipEmptyParts)) {
        // One without a value is often a signature, and must stay as it is.
        const bool isWhole = !pair.contains(u'=');
        // The key keeps its equals sign, so that "x" and "x=" remain two entries.
        const QString name = isWhole ? pair : encoded(plain(pair.section(u'=', 0, 0))) + u'=';
        // A repeated name keeps its first place but takes its last value: a=1&b=2&a=3 becomes
        // a=3&b=2.
        if (!pairs.contains(name))
            names << name;
        pairs[name] = isWhole ? pair : name + encoded(plain(pair.section(u'=', 1)));
    }
    QStringList query;
    for (const QString& name : names)
        query << pairs[name];
    return address.left(begin + 1) + query.join(u'&') + address.mid(end);
}
