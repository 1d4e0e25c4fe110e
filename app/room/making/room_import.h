#pragma once

#include "app/core/app_context.h"
#include "app/room/making/import_request.h"

/// The one way from a page that plays something into a room of one's own: the person picks the room and
/// whether it takes the place of what is there, follows it, or is put in order by hand. Gives the room's
/// record once the room has it, none in every other case; the person has been told why.
Task<std::optional<Json>> importToRoom(AppContext& context, ImportToRoomRequest request);

/// The rooms that the person owns, each once. None after a failure, which the person has been told of.
Task<std::optional<Json>> loadOwnRooms(AppContext& context);

Task<std::optional<Json>> runRoomImport(AppContext& context, Json room, ImportToRoomRequest request,
                                        RoomImportMode mode);

/// Opens the editor with a room's playlist and the entries to add, and saves what comes of it. What cannot be
/// saved comes back into the editor.
Task<> editRoomPlaylist(AppContext& context, Json room, ImportToRoomRequest request,
                        Json unsaved = Json::array());
