#pragma once

#include "service/room_socket.h"

/// The bots that can be called into a room. Each stays until it is sent away, and answers who mentions it.
class RoomBots : public QObject {
    Q_OBJECT

public:
    RoomBots(HttpServer& server, Sessions& sessions, Rooms& rooms, RoomSockets& sockets);

private:
    Reply status(Request request);
    Reply summon(Request request);
    Reply end(Request request);
    /// Refuses everybody who is no member of the room in the request's address.
    qint64 roomOf(const Request& request) const;
    void answer(qint64 roomId, const QJsonObject& line);

    Sessions& sessions_;
    Rooms& rooms_;
    RoomSockets& sockets_;
};
