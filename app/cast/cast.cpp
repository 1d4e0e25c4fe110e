/*
 * Adds the device search and the cast controller to the context and registers two sheets. The HTTP
 * client, the clock and the navigator must be in the context before.
 */
#include "app/cast/cast.h"

#include "app/cast/dlna_cast_controller.h"
#include "app/cast/dlna_discovery_handle.h"
#include "app/core/navigator.h"

void addCast(AppContext& context) {
    auto& http = context.get<HttpClient>();
    auto& clock = context.get<Clock>();
    context.add<DlnaDiscoveryHandle>(http, clock);
    context.add<DlnaCastController>(http, clock);
    const PagesOf pages(context.get<Navigator>(), "Kivora/Cast");
    pages.add("CastDeviceDialog", "CastDeviceDialogView", Route::Sheet);
    pages.add("RoomCastDialog", "RoomCastDialogView", Route::Sheet);
}
