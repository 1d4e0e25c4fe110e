/*
 * Announces requests of a page and sorts the web ones into playlists, videos and other sources,
 * judged by address and resource type before any answer is there. While it blocks, asked() is all
 * that is emitted.
 */
#include "host/web/request_watch.h"

#include "platform/web_view/media_address.h"

#include <QMimeDatabase>
#include <QUrl>

void RequestWatch::interceptRequest(QWebEngineUrlRequestInfo& request) {
    emit asked();
    request.block(isBlocking_);
    const QUrl url = request.requestUrl();
    if (isBlocking_ || !url.scheme().startsWith(QLatin1String("http")))
        return;
    MessageValue source{{"url", url.toString(QUrl::FullyEncoded).toStdString()},
                        {"method", request.requestMethod().toStdString()}};
    // path() leaves out the query, so /live.m3u8?part=1 counts as well.
    if (url.path().endsWith(QLatin1String(".m3u8"), Qt::CaseInsensitive)) {
        hasPlaylist_ = true;
        source["responseBody"] = "";
        emit sourceLoaded("onM3USourceLoaded", source);
        return;
    }
    // Goes by the extension alone and reads no file: clip.mp4 gives video/mp4, an unknown
    // extension the default type, which is told as empty.
    const QMimeType type = QMimeDatabase().mimeTypeForFile(url.fileName(), QMimeDatabase::MatchExtension);
    source["contentType"] = type.isDefault() ? "" : type.name().toStdString();
    // A player that has read a playlist fetches the pieces of its video by itself.
    const bool isVideo = request.resourceType() == QWebEngineUrlRequestInfo::ResourceTypeMedia ||
                         (isDirectVideoUrl(url.toString()) && !hasPlaylist_);
    emit sourceLoaded(isVideo ? "onVideoSourceLoaded" : "onSourceLoaded", source);
}
