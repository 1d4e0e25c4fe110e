#include "app/room/making/room_making.h"

#include "app/core/navigator.h"

void addRoomMaking(AppContext& context) {
    const PagesOf playlist(context.get<Navigator>(), "Kivora/RoomMaking");
    playlist.add("RoomPlaylistEditor", "RoomPlaylistEditorView");
    playlist.add("ImportToRoomSheet", "ImportToRoomSheetView", Route::Sheet);
    playlist.add("AddLinkSheet", "AddLinkSheetView", Route::Sheet);
    playlist.add("RenameFormatDialog", "RenameFormatDialogView", Route::Dialog);
    playlist.add("DetailCreateRoomDialog", "DetailCreateRoomDialogView", Route::Dialog);
    playlist.add("TooManyEpisodesDialog", "TooManyEpisodesDialogView", Route::Dialog);
    playlist.add("EpisodeSelectionDialog", "EpisodeSelectionDialogView", Route::Dialog);
}
