#include "host/web/request_watch.h"

#include "platform/web_view/media_address.h"

#include <QMimeDatabase>

void RequestWatch::guard(const QUrl& address, std::map<std::string, std::string> headers) {
    guarded_ = address;
    headers_ = std::move(headers);
}

bool RequestWatch::holdsBack(QWebEngineUrlRequestInfo& request) const {
    const auto kind = request.resourceType();
    const bool isPageItself = kind == QWebEngineUrlRequestInfo::ResourceTypeMainFrame ||
                              kind == QWebEngineUrlRequestInfo::ResourceTypeNavigationPreloadMainFrame;
    if (guarded_.isEmpty() || !isPageItself)
        return false;
    const QUrl url = request.requestUrl();
    if (url.scheme() != guarded_.scheme() || url.authority() != guarded_.authority())
        return true;
    for (const auto& [name, value] : headers_)
        request.setHttpHeader(QByteArray::fromStdString(name), QByteArray::fromStdString(value));
    return false;
}

void RequestWatch::interceptRequest(QWebEngineUrlRequestInfo& request) {
    emit asked();
    const bool isHeldBack = isBlocking_ || holdsBack(request);
    request.block(isHeldBack);
    const QUrl url = request.requestUrl();
    if (isHeldBack || !url.scheme().startsWith(QLatin1String("http")))
        return;
    MessageValue source{{"url", url.toString(QUrl::FullyEncoded).toStdString()},
                        {"method", request.requestMethod().toStdString()}};
    if (url.path().endsWith(QLatin1String(".m3u8"), Qt::CaseInsensitive)) {
        hasPlaylist_ = true;
        source["responseBody"] = "";
        emit sourceLoaded("onM3USourceLoaded", source);
        return;
    }
    const QMimeType type = QMimeDatabase().mimeTypeForFile(url.fileName(), QMimeDatabase::MatchExtension);
    source["contentType"] = type.isDefault() ? "" : type.name().toStdString();
    // A player that has read a playlist fetches the pieces of its video by itself.
    const bool isVideo = request.resourceType() == QWebEngineUrlRequestInfo::ResourceTypeMedia ||
                         (isDirectVideoUrl(url.toString()) && !hasPlaylist_);
    emit sourceLoaded(isVideo ? "onVideoSourceLoaded" : "onSourceLoaded", source);
}
