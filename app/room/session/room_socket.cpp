/*
 * Opens the room's socket and announces the username once it stands; until that join message has
 * gone out, the channel does not count as open.
 */
#include "app/room/session/room_socket.h"

#include "app/core/service_socket.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

RoomSocket::RoomSocket(Clock& clock)
    : socket_(clock)
    , measuring_(clock, [this] { socket_.measureDelay(); }) {
    connect(&socket_, &Socket::received, this, &RoomSocket::frameReceived);
    connect(&socket_, &Socket::lost, this, &RoomSocket::connectionLost);
}

Task<> RoomSocket::connectTo(QString serviceUrl, QString roomCode, QString token, QString username) {
    const QString url = roomSocketUrl(serviceUrl, roomCode, token);
    // The address carries the token, so it is logged only in redacted form.
    logLine(QStringLiteral("正在连接WebSocket: ") + redactTokens(url));
    // Cleared before the wait, so isOpen() stays false during a new connection and send() refuses
    // messages.
    hasJoined_ = false;
    co_await socket_.open(url);
    socket_.measureDelay();
    measuring_.every(2s);
    hasJoined_ = socket_.send(jsonText({{"type", "join"}, {"username", username}}));
}

QString roomSocketUrl(const QString& serviceUrl, const QString& roomCode, const QString& token) {
    return serviceSocketUrl(serviceUrl, QStringLiteral("/ws/room/") + pathSegment(roomCode), token);
}
