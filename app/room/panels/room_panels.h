#pragma once

class AppContext;

/// The sheets of a room's panels, and the card that a watched film ends with. The room page shows the
/// sections.
void addRoomPanels(AppContext& context);
