#pragma once

class AppContext;

/// Finding, opening, sharing and filling a room.
void addRoomLobby(AppContext& context);
