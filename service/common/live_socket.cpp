#include "service/common/live_socket.h"

#include <QTimer>
#include <QWebSocket>

#include <memory>

void closeWhenSilent(QWebSocket* socket) {
    auto* timer = new QTimer(socket);
    const auto unanswered = std::make_shared<int>(0);
    QObject::connect(socket, &QWebSocket::pong, timer, [unanswered] { *unanswered = 0; });
    QObject::connect(timer, &QTimer::timeout, socket, [socket, unanswered] {
        if (++*unanswered > 3)
            socket->abort();
        else
            socket->ping();
    });
    timer->start(5000);
}
