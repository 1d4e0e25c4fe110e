#include "app/core/service_socket.h"

#include "platform/text/url_text.h"

QString serviceSocketUrl(const QString& serviceUrl, const QString& path, const QString& token) {
    QString origin = serviceUrl;
    origin.replace(0, 4, QStringLiteral("ws")); // "http" becomes "ws", "https" becomes "wss"
    return origin + path + QStringLiteral("?token=") + queryComponent(token);
}

bool isTokenRefusal(const Failure& reason) {
    // What the service closes a socket with that it has let in before it looked at the token.
    constexpr int refusedLater = 4401;
    const auto* error = dynamic_cast<const SocketError*>(&reason);
    return error && (error->code() == 401 || error->code() == refusedLater);
}
