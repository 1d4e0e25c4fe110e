#pragma once

#include "app/room/making/import_request.h"

/// What is sent to put something into a room. A body always names the room's source, its base addresses,
/// headers and subtitles, since the service keeps none of the old ones.

/// The episodes of a room as its editor works on them, each with its source. Fails when they cannot be read:
/// whoever saved a changed list then would lose them.
Json playlistOf(const Json& room);

/// The page's own video or episodes, not yet fitted to a room.
Json requestedVideo(const ImportToRoomRequest& request, RoomImportMode mode);

/// The room gets this one video and nothing else.
Json overrideBody(Json video);
/// The room keeps its episodes and what it is playing; the new ones follow. Fails when its playlist cannot be
/// read, for it would be lost, and when its episodes and the new ones would not play in one room.
Json appendBody(const Json& room, Json video);
/// The room gets the edited list and goes on with the episode that it is playing, wherever that stands now.
/// With entries of the page it also gets what those need to play, and the same goes for them.
Json editedBody(const Json& room, const Json& playlist, const ImportToRoomRequest& request);
