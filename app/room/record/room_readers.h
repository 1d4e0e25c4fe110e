#pragma once

#include "platform/text/json.h"

#include <optional>

class AuthSession;

/// How the record of a room reads: pure functions that take whatever the service sends.

/// By the owner's name or id, compared as they are: the text "7" is not the number 7.
bool isRoomOwnedByCurrentUser(const AuthSession& session, const Json& room);
/// Private is what says so, with true or 1.
bool isMarkedPrivate(const Json& room);
/// A code or a name, whatever its type; empty when there is none.
QString roomText(const Json& room, const char* key);
inline QString roomCodeOf(const Json& room) { return roomText(room, "room_code"); }

/// The code in what somebody typed or pasted: with spaces and dashes, as a link into the room, or within the
/// whole invitation.
QString roomCodeIn(const QString& text);

struct RoomDisplayTitle {
    QString title;
    /// Year and season, when the name tells them.
    QString subtitle;

    bool operator==(const RoomDisplayTitle&) const = default;
};

/// The title within a name that is full of release tags: "the.office.s02e05.720p.x264.mp4" is "the office",
/// "S02E05". A name that is nothing but an episode stands below the fallback.
RoomDisplayTitle cleanRoomDisplayTitle(const QString& name, const QString& fallback);

/// "1:05", "1:02:05".
QString formatPlaybackPosition(double seconds);

/// A whole number or its text; 0 for anything else, 2.0 included.
qint64 readLooseInt(const Json& value);

struct RoomEpisodeInfo {
    /// Counted from 1.
    qint64 current = 1;
    qint64 count = 0;
    /// What the episode is called by, where that is not its place.
    std::optional<int> number;

    bool operator==(const RoomEpisodeInfo&) const = default;
};
RoomEpisodeInfo roomEpisodeInfo(const Json& room);
