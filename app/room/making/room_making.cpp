/*
 * Tells the navigator which view stands behind each page name and whether it opens as a dialog or
 * a sheet. Callers open pages by these names, as room import does with "ImportToRoomSheet", so
 * both sides have to change together.
 */
#include "app/room/making/room_making.h"

#include "app/core/navigator.h"

void addRoomMaking(AppContext& context) {
    const PagesOf making(context.get<Navigator>(), "Kivora/RoomMaking");
    making.add("RoomCreatedDialog", "RoomCreatedDialogView", Route::Dialog);
    making.add("RoomPlaylistEditor", "RoomPlaylistEditorView");
    making.add("ImportToRoomSheet", "ImportToRoomSheetView", Route::Sheet);
    making.add("AddLinkSheet", "AddLinkSheetView", Route::Sheet);
    making.add("RenameFormatDialog", "RenameFormatDialogView", Route::Dialog);
    making.add("DetailCreateRoomDialog", "DetailCreateRoomDialogView", Route::Dialog);
    making.add("TooManyEpisodesDialog", "TooManyEpisodesDialogView", Route::Dialog);
    making.add("EpisodeSelectionDialog", "EpisodeSelectionDialogView", Route::Dialog);
}
