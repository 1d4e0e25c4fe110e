/*
 * Registers the source pages and the room form with Navigator under the module
 * "Kivora/RoomOpening", each name paired with the view that draws it.
 */
#include "app/room/lobby/opening/room_opening.h"

#include "app/core/navigator.h"

void addRoomOpening(AppContext& context) {
    const PagesOf opening(context.get<Navigator>(), "Kivora/RoomOpening");
    opening.add("SourcePickerPage", "SourcePickerPageView");
    opening.add("SourcePickerSheet", "SourcePickerSheetView", Route::Sheet);
    opening.add("CreateRoomFromLinkSheet", "CreateRoomFromLinkSheetView", Route::Sheet);
}
