#pragma once

#include "service/content/bot_settings.h"
#include "service/rooms/room_socket.h"

#include <set>

/// The bots that can be called into a room. Each stays until it is sent away, and answers who mentions it.
class RoomBots : public QObject {
    Q_OBJECT

public:
    RoomBots(HttpServer& server, Sessions& sessions, Rooms& rooms, RoomSockets& sockets,
             BotSettings& settings);

private:
    Reply status(Request request);
    Reply summon(Request request);
    Reply end(Request request);
    /// Refuses everybody who is no member of the room in the request's address.
    qint64 roomOf(const Request& request) const;
    void answer(qint64 roomId, const QJsonObject& line);
    /// Sends away those that were switched off.
    void followSettings();

    Sessions& sessions_;
    Rooms& rooms_;
    RoomSockets& sockets_;
    BotSettings& settings_;
    std::set<qint64> visitedRooms_;
};
