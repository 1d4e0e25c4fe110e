#include "app/room/panels/room_panels.h"

#include "app/core/navigator.h"

void addRoomPanels(AppContext& context) {
    const PagesOf panels(context.get<Navigator>(), "Kivora/RoomPanels");
    panels.add("BotSummonSheet", "BotSummonSheet", Route::Sheet);
    panels.add("TtsSettingsSheet", "TtsSettingsSheet", Route::Sheet);
    panels.add("WatchSettlementCard", "WatchSettlementCardView", Route::Dialog);
}
