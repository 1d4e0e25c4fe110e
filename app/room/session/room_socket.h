#pragma once

#include "app/room/channel/room_channel.h"
#include "platform/socket/socket.h"

/// The room page's own end of the room's channel.
class RoomSocket : public RoomChannel {
    Q_OBJECT

public:
    explicit RoomSocket(Clock& clock);

    /// Done when the service has answered and has been told who is there. Cancelled when it was closed or
    /// connected anew meanwhile.
    Task<> connectTo(QString serviceUrl, QString roomCode, QString token, QString username);
    /// Nobody is told.
    void close() { socket_.close(); }
    /// The connection is lost when no sign of life comes.
    void ping() { socket_.ping(); }

    /// The service hears nobody who has not joined.
    bool isOpen() const override { return hasJoined_ && socket_.state() == Socket::State::Connected; }
    bool send(const Json& message) override { return isOpen() && socket_.send(jsonText(message)); }
    milliseconds delay() const override { return socket_.delay(); }

signals:
    void frameReceived(const QString& text);
    void connectionLost(const SocketError& reason);

private:
    Socket socket_;
    Timer measuring_;
    bool hasJoined_ = false;
};

/// The address of a room's socket, for "https://host" or "http://host".
QString roomSocketUrl(const QString& serviceUrl, const QString& roomCode, const QString& token);
