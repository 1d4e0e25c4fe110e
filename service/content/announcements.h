#pragma once

#include "service/rooms/room_socket.h"

/// What the service tells its users: announcements, those that pop up at the start until they are read, and
/// a line for everybody who sits in a room at this moment.
class Announcements {
public:
    Announcements(HttpServer& server, Database& database, Sessions& sessions, RoomSockets& sockets);

    /// Two that pop up among those of half a year.
    void addDemo();

private:
    Reply all(Request request);
    Reply unreadPopups(Request request);
    Reply markRead(Request request);

    Reply everyOne(Request request);
    Reply add(Request request);
    Reply change(Request request);
    Reply remove(Request request);
    Reply broadcast(Request request);

    Database& database_;
    Sessions& sessions_;
    RoomSockets& sockets_;
};
