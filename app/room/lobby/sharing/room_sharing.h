#pragma once

class AppContext;

/// The card that a room is shared with, and the list of who is in it.
void addRoomSharing(AppContext& context);
