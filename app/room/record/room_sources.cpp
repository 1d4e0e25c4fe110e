#include "app/room/record/room_sources.h"

#include "app/library/video_sites.h"
#include "app/room/record/room_playlist.h"
#include "platform/text/log.h"

QString sourceNameOf(const QString& baseUrl) {
    const QString scheme = baseUrl.section(QStringLiteral("://"), 0, 0).toLower();
    if (scheme == QLatin1String("netdisk"))
        return baseUrl.section('/', 2, 2).toLower();
    if (baseUrl.contains(QStringLiteral("://")) && !scheme.startsWith(QLatin1String("http")))
        return scheme;
    const QStringList domains = bilibiliDomains();
    const bool isSite =
        std::ranges::any_of(domains, [&baseUrl](const QString& domain) { return baseUrl.contains(domain); });
    return isSite ? QStringLiteral("bilibili") : QString();
}

bool isSecretHeader(const QString& name) {
    static const QStringList secrets{"cookie", "authorization", "sessdata"};
    return secrets.contains(name.toLower());
}

QMap<QString, QString> headersOfEpisode(const Json& room, int episode) {
    QMap<QString, QString> headers = parseHeadersJson(valueAt(room, "headers"));
    const QStringList sources = baseUrlsOf(valueAt(room, "base_url"));
    const QString own = sources.value(episode);
    const QString owner = textAt(room, "tag").toLower();
    const bool isNamed = std::ranges::any_of(sources, [&owner](const QString& source) {
        return !source.isEmpty() && sourceNameOf(source) == owner;
    });
    const bool isOwners = isNamed ? sourceNameOf(own) == owner : !own.isEmpty();
    if (!isOwners && std::ranges::any_of(sources, [](const QString& source) { return !source.isEmpty(); }))
        headers.removeIf([](auto header) { return isSecretHeader(header.key()); });
    return headers;
}

Json headersForPlaylist(const Json& room, const Json& entries) {
    const bool hasLostSources =
        hasBaseUrls(valueAt(room, "base_url")) &&
        std::ranges::all_of(entries, [](const Json& entry) { return textAt(entry, "base_url").isEmpty(); });
    return hasLostSources ? Json("") : valueAt(room, "headers");
}

Json tiedSubtitles(const Json& subtitles, const Json& entries) {
    Json list = decodeSubtitlesValue(subtitles);
    if (!list.is_array() || entries.size() != 1)
        return list;
    const QString source = textAt(entries[0], "base_url");
    for (Json& subtitle : list) {
        const bool isTied =
            !textAt(subtitle, "base_url").isEmpty() || !textAt(subtitle, "episode_url").isEmpty();
        if (!subtitle.is_object() || isTied)
            continue;
        if (source.isEmpty())
            subtitle["episode_url"] = textAt(entries[0], "url");
        else
            subtitle["base_url"] = source;
    }
    return list;
}

Json subtitlesOfFilm(const Json& subtitles, const Json& film) {
    // No film has more, and the player would ask for thousands one by one.
    constexpr size_t most = 100;
    Json own = Json::array();
    const Json list = decodeSubtitlesValue(subtitles);
    if (!list.is_array()) {
        logLine(QStringLiteral("解析房间字幕数据失败: ") + QStringLiteral("不是列表"));
        return own;
    }
    for (const Json& subtitle : list) {
        const QString source = textAt(subtitle, "base_url");
        const QString address = textAt(subtitle, "episode_url");
        const bool isOwn = source.isEmpty() ? address.isEmpty() || address == textAt(film, "url")
                                            : source == textAt(film, "base_url");
        if (isOwn && !textAt(subtitle, "url").isEmpty())
            own.push_back(subtitle);
        if (own.size() == most)
            break;
    }
    return own;
}
