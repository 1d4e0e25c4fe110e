/*
 * Registers the panels under the names Navigator shows them by; RoomDoor::share() uses the first,
 * a sheet.
 */
#include "app/room/lobby/sharing/room_sharing.h"

#include "app/core/navigator.h"

void addRoomSharing(AppContext& context) {
    const PagesOf sharing(context.get<Navigator>(), "Kivora/RoomSharing");
    sharing.add("RoomSharePanel", "RoomSharePanelView", Route::Sheet);
    sharing.add("RoomMembersPanel", "RoomMembersPanelView");
}
