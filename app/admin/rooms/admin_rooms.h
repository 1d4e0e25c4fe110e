#pragma once

class AppContext;

/// "AdminRoomsPage", where administrators look after the rooms.
void addAdminRooms(AppContext& context);
