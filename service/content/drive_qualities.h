#pragma once

#include "service/quark_drive/quark_drive.h"
#include "service/rooms/room_addresses.h"

/// What a room plays from the drive: each member's own quality, and new addresses when the old ones have run
/// out. A source that the drive does not know has one film for every quality.
class DriveQualities {
public:
    DriveQualities(HttpServer& server, Sessions& sessions, Rooms& rooms, RoomAddresses& addresses,
                   const QuarkDrive& drive);

private:
    Reply playback(Request request);
    /// Empty when the drive does not know it.
    QString addressOf(const QString& source, QString quality, const Request& request) const;

    Sessions& sessions_;
    Rooms& rooms_;
    const QuarkDrive& drive_;
};
