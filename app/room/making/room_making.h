#pragma once

class AppContext;

/// The forms that make rooms, and what puts videos into them.
void addRoomMaking(AppContext& context);
