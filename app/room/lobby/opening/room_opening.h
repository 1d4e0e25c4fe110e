#pragma once

class AppContext;

/// The forms that make a room, and the places where its video comes from.
void addRoomOpening(AppContext& context);
