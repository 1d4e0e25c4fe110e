#pragma once

#include "service/rooms.h"

/// Stands in for a drive that gives each episode in several qualities: the same film at one address for each.
class DriveQualities {
public:
    DriveQualities(HttpServer& server, Sessions& sessions, Rooms& rooms);

private:
    Reply playback(Request request);

    Sessions& sessions_;
    Rooms& rooms_;
};
