#pragma once

#include "service/content/configuration.h"
#include "service/rooms/room_socket.h"

/// What clients tell and ask the service from inside a room, beside its socket: rooms that should not be, and
/// what is announced to every room.
class RoomReports {
public:
    RoomReports(HttpServer& server, Database& database, Sessions& sessions, Configuration& configuration,
                const Rooms& rooms, RoomSockets& sockets);

private:
    Reply report(Request request);
    Reply mine(Request request);
    Reply all(Request request);
    Reply process(Request request);
    Reply announcement(Request request);
    /// What the configuration has to say to every room; empty when it is nothing.
    QString announcementFor(const QString& platform) const;
    /// Rooms that are open hear of a new one at once.
    void announce(RoomSockets& sockets);

    Database& database_;
    Sessions& sessions_;
    Configuration& configuration_;
    const Rooms& rooms_;
    QString announced_;
};
