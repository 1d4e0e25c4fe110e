#pragma once

#include "service/rooms/room_socket.h"

/// The voice calls of the rooms: who takes part, and the messages by which two of them find a way to each
/// other. What is said goes from one to the other directly.
class Voice : public QObject {
    Q_OBJECT

public:
    Voice(HttpServer& server, Database& database, Sessions& sessions, RoomSockets& sockets);

private:
    using Call = std::vector<RoomGuest>;

    Reply iceServers(Request request);
    void join(const RoomGuest& guest);
    void leave(const RoomGuest& guest);
    void pass(const RoomGuest& guest, QJsonObject message);
    QJsonObject members(qint64 roomId);

    Database& database_;
    Sessions& sessions_;
    RoomSockets& sockets_;
    std::map<qint64, Call> calls_;
};
