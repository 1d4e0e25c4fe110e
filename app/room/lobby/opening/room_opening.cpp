#include "app/room/lobby/opening/room_opening.h"

#include "app/core/navigator.h"
#include "app/room/lobby/opening/pasted_links.h"
#include "app/room/lobby/opening/source_states.h"

void addRoomOpening(AppContext& context) {
    context.add<DriveShares>();
    context.add<SourceStates>();

    const PagesOf opening(context.get<Navigator>(), "Kivora/RoomOpening");
    opening.add("SourcePickerPage", "SourcePickerPageView");
    opening.add("SourcePickerSheet", "SourcePickerSheetView", Route::Sheet);
    opening.add("CreateRoomFromLinkSheet", "CreateRoomFromLinkSheetView", Route::Sheet);
    opening.add("RoomCreatedDialog", "RoomCreatedDialogView", Route::Dialog);
}
