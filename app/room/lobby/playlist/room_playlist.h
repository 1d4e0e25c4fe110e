#pragma once

class AppContext;

/// Putting videos into rooms.
void addRoomPlaylist(AppContext& context);
