#pragma once

class AppContext;

/// Putting videos into rooms.
void addRoomMaking(AppContext& context);
