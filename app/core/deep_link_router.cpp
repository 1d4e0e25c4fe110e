#include "app/core/deep_link_router.h"

#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QUrl>

namespace {

/// The segment after the marker: of "kivora://<marker>/x" or of "<API host>/<short marker>/x".
QString linkTarget(const QString& link, const QString& marker, const QString& shortMarker,
                   const QString& apiOrigin) {
    const QUrl url(link);
    const QStringList path = url.path(QUrl::FullyEncoded).split('/').mid(1);
    const auto segment = [&](qsizetype index) {
        return QUrl::fromPercentEncoding(path.value(index).toUtf8());
    };
    if (url.scheme() == QLatin1String("kivora"))
        return url.host() == marker ? segment(0) : QString();
    const bool isApiHost = !url.host().isEmpty() && url.host() == urlHost(apiOrigin);
    return isApiHost && path.value(0) == shortMarker ? segment(1) : QString();
}

} // namespace

QString parseRoomDeepLink(const QString& link, const QString& apiOrigin) {
    return linkTarget(link, QStringLiteral("room"), QStringLiteral("r"), apiOrigin);
}

QString parseDynamicPageDeepLink(const QString& link, const QString& apiOrigin) {
    return linkTarget(link, QStringLiteral("dynamic"), QStringLiteral("d"), apiOrigin);
}

DeepLinkRouter::DeepLinkRouter(ApiClient& api, AuthSession& session, Navigator& navigator, Notices& notices)
    : api_(api)
    , session_(session)
    , navigator_(navigator)
    , notices_(notices) {}

void DeepLinkRouter::handleLink(const QString& link) {
    logLine(QStringLiteral("Deep link received: ") + redactAddress(link));
    handleAppLink(link);
}

bool DeepLinkRouter::handleAppLink(const QString& link) {
    if (const QString key = parseDynamicPageDeepLink(link, api_.baseUrl()); !key.isEmpty()) {
        openDynamicPage(key);
        return true;
    }
    if (const QString code = parseRoomDeepLink(link, api_.baseUrl()); !code.isEmpty()) {
        joinRoomFromDeepLink(code);
        return true;
    }
    return false;
}

void DeepLinkRouter::openDynamicPage(const QString& key) {
    if (!session_.isSignedIn()) {
        pendingDynamicKey_ = key;
        return;
    }
    pendingDynamicKey_.clear();
    openPage(QStringLiteral("ActivityPage"), {{"key", key}});
}

Task<> DeepLinkRouter::openPage(QString name, QVariantMap arguments) {
    try {
        co_await navigator_.open(name, arguments);
    } catch (const Failure& failure) {
        notices_.showSnackBar(failure.message());
    }
}

Task<> DeepLinkRouter::joinRoomFromDeepLink(QString code) {
    if (!session_.isSignedIn()) {
        pendingRoomCode_ = code;
        co_return;
    }
    pendingRoomCode_.clear();
    try {
        const Json room = co_await joinRoom(code);
        const QVariantMap arguments{{"room", jsonToVariant(room)}};
        openPage(QStringLiteral("RoomPage"), arguments);
    } catch (const Failure& failure) {
        notices_.showSnackBar(failure.message());
    }
}

Task<Json> DeepLinkRouter::joinRoom(QString code) {
    const QString room = QStringLiteral("/rooms/") + pathSegment(code);
    const QVariantMap arguments{{"text", QStringLiteral("加载中")}};
    const Task<QVariant> progress = navigator_.open(QStringLiteral("OperationDialog"), arguments);
    const Finally close(this, [dialog = QPointer(navigator_.top())] {
        if (dialog)
            dialog->close();
    });
    const HttpReply joined = co_await api_.post(room + QStringLiteral("/join"));
    if (joined.status != 200)
        throw Failure(extractErrorDetail(joined, QStringLiteral("加入房间失败")));
    const HttpReply detail = co_await api_.get(room);
    const auto record = detail.json();
    if (detail.status != 200 || !record || !record->is_object())
        throw Failure(extractErrorDetail(detail, QStringLiteral("获取房间详情失败")));
    co_return *record;
}

void DeepLinkRouter::processPending() {
    if (!pendingRoomCode_.isEmpty())
        joinRoomFromDeepLink(pendingRoomCode_);
    if (!pendingDynamicKey_.isEmpty())
        openDynamicPage(pendingDynamicKey_);
}
