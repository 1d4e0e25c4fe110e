/*
 * Registers the editor, sheets and dialogs for putting videos into rooms with Navigator, under the
 * module "Kivora/RoomPlaylist". Navigator has to know a name before anything can open it, so this
 * must run before the first of them is needed.
 */
#include "app/room/lobby/playlist/room_playlist.h"

#include "app/core/navigator.h"

void addRoomPlaylist(AppContext& context) {
    const PagesOf playlist(context.get<Navigator>(), "Kivora/RoomPlaylist");
    playlist.add("RoomPlaylistEditor", "RoomPlaylistEditorView");
    playlist.add("ImportToRoomSheet", "ImportToRoomSheetView", Route::Sheet);
    playlist.add("AddLinkSheet", "AddLinkSheetView", Route::Sheet);
    playlist.add("RenameFormatDialog", "RenameFormatDialogView", Route::Dialog);
    playlist.add("DetailCreateRoomDialog", "DetailCreateRoomDialogView", Route::Dialog);
    playlist.add("TooManyEpisodesDialog", "TooManyEpisodesDialogView", Route::Dialog);
    playlist.add("EpisodeSelectionDialog", "EpisodeSelectionDialogView", Route::Dialog);
}
