/*
 * Gives the app context its RoomReturn, built on the context's Clock, and makes the room page, its
 * dialog and its sheet known to the navigator by name.
 */
#include "app/room/session/room_session.h"

#include "app/core/navigator.h"
#include "app/room/session/room_return.h"
#include "app/room/session/room_source_refresher.h"

void addRoomSession(AppContext& context) {
    context.add<RoomReturn>(context.get<Clock>());
    const PagesOf pages(context.get<Navigator>(), "Kivora/RoomSession");
    pages.add("RoomPage", "RoomPageView");
    pages.add("FestivalGreetingDialog", "FestivalGreetingDialogView", Route::Dialog);
    pages.add("EpisodePickerSheet", "EpisodePickerSheetView", Route::Sheet);
}
