/*
 * Looks through a link's query for a video address, and failing that builds one from an id and a
 * type. Nothing is fetched: the answer rests on the text of the link alone.
 */
#include "app/sources/plugins/pages/direct_video_url.h"

#include <QUrl>
#include <QUrlQuery>

namespace {

bool isVideo(const QString& value) {
    if (value.startsWith(QLatin1String("http")))
        return true;
    // The ending may stand anywhere, since a query can follow it, as in "/1.m3u8?k=1".
    for (const char* ending :
         {".m3u8", ".mp4", ".flv", ".avi", ".wmv", ".mov", ".rmvb", ".3gp", ".ts", ".webm", ".mkv", ".mpd"})
        if (value.contains(QLatin1String(ending)))
            return true;
    return false;
}

} // namespace

std::optional<QString> extractDirectVideoUrl(const QString& link) {
    const QUrl url(link);
    const QUrlQuery query(url);
    const auto parameter = [&query](const char* key) {
        const QStringList values = query.allQueryItemValues(QLatin1String(key), QUrl::FullyDecoded);
        // A key given twice counts with its last value, and a missing one is empty, which
        // isVideo() refuses.
        return values.isEmpty() ? QString() : values.last();
    };
    for (const char* key : {"url", "source", "u", "v", "src", "video", "file", "path", "m", "mp4"}) {
        // Many are encoded twice.
        const QString value = QUrl::fromPercentEncoding(parameter(key).toUtf8());
        if (isVideo(value))
            return value;
    }
    const QString id = parameter("id");
    // "type" wins over "format" whenever it is present, even when it is empty.
    const QString type = parameter(query.hasQueryItem("type") ? "type" : "format");
    if (!link.contains(QLatin1String("player")) || id.isEmpty() || type.isEmpty() || url.host().isEmpty())
        return std::nullopt;
    return QStringLiteral("%1://%2/videos/%3.%4").arg(url.scheme(), url.host(), id, type);
}
