/*
 * Takes a freshly opened WebSocket into its care: sets size limits, lets the caller's callback
 * accept or refuse it, pings it from then on, and closes it with a code that carries a status.
 */
#include "service/common/live_socket.h"

#include "service/common/message.h"

#include <QTimer>
#include <QWebSocket>

namespace {

void closeWhenSilent(QWebSocket* socket) {
    auto* timer = new QTimer(socket);
    const auto unanswered = std::make_shared<int>(0);
    QObject::connect(socket, &QWebSocket::pong, timer, [unanswered] { *unanswered = 0; });
    // With no pong at all, the first three ticks ping and the fourth aborts, 20 seconds after the
    // start.
    QObject::connect(timer, &QTimer::timeout, socket, [socket, unanswered] {
        if (++*unanswered > 3)
            socket->abort();
        else
            socket->ping();
    });
    timer->start(5000);
}

} // namespace

QWebSocket* admit(std::unique_ptr<QWebSocket> opened, const std::function<void(QWebSocket*)>& enter) {
    QWebSocket* socket = opened.release();
    // Nothing that a client sends is larger, and others would have to receive it, too.
    constexpr quint64 largest = 4 << 20;
    socket->setMaxAllowedIncomingFrameSize(largest);
    socket->setMaxAllowedIncomingMessageSize(largest);
    // Connected before `enter` runs, so that a refused socket is freed, too, once it has closed.
    QObject::connect(socket, &QWebSocket::disconnected, socket, &QObject::deleteLater);
    try {
        enter(socket);
    } catch (const Refusal& refusal) {
        closeWith(socket, refusal.status(), refusal.detail());
        return nullptr;
    }
    closeWhenSilent(socket);
    return socket;
}

void closeWith(QWebSocket* socket, int status, const QString& reason) {
    constexpr int firstOfOurOwn = 4000;
    // A status of 401 goes out as close code 4401.
    socket->close(QWebSocketProtocol::CloseCode(firstOfOurOwn + status), reason);
}
