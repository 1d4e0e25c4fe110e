/*
 * Registers the sniffing pages with the navigator under the module Kivora/Sniffing, the last of
 * them as a sheet.
 */
#include "app/sources/sniffing/sniffing.h"

#include "app/core/navigator.h"

void addSniffing(AppContext& context) {
    const PagesOf sniffing(context.get<Navigator>(), "Kivora/Sniffing");
    sniffing.add("VideoSniffPage", "VideoSniffPageView");
    sniffing.add("SniffedVideoPage", "SniffedVideoPageView");
    sniffing.add("SniffedSourceSheet", "SniffedSourceSheetView", Route::Sheet);
}
