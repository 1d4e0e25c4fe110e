/*
 * Registers the two pages of the classic lobby with the navigator, the second one as a sheet.
 */
#include "app/room/lobby/classic/classic_rooms.h"

#include "app/core/navigator.h"

void addClassicRooms(AppContext& context) {
    const PagesOf rooms(context.get<Navigator>(), "Kivora/ClassicRooms");
    rooms.add("RoomListPage", "RoomListPageView");
    rooms.add("CreateRoomSheet", "CreateRoomSheetView", Route::Sheet);
}
