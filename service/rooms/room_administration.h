#pragma once

#include "service/rooms/room_chat.h"
#include "service/rooms/rooms.h"

/// Every room of the service, for administrators: found, changed and deleted whoever owns it, and what was
/// said there.
class RoomAdministration {
public:
    RoomAdministration(HttpServer& server, Sessions& sessions, Rooms& rooms, RoomChat& chat);

private:
    Reply list(Request request);
    Reply change(Request request);
    Reply remove(Request request);
    Reply messages(Request request);

    Rooms& rooms_;
    RoomChat& chat_;
};
