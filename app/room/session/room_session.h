#pragma once

class AppContext;

/// "RoomPage", with the argument `room`, a room's record; and the dialogs that it opens.
void addRoomSession(AppContext& context);
