/*
 * Puts the danmaku settings into the context and registers two QML pages with the navigator, the
 * second of them as a sheet.
 */
#include "app/danmaku/danmaku.h"

#include "app/core/navigator.h"
#include "app/danmaku/danmaku_settings.h"

void addDanmaku(AppContext& context) {
    context.add<DanmakuSettings>(context.get<Preferences>());
    const PagesOf danmaku(context.get<Navigator>(), "Kivora/Danmaku");
    danmaku.add("DanmakuServerSettingsPage", "DanmakuServerSettingsPageView");
    danmaku.add("DanmakuSettingsSheet", "DanmakuSettingsSheet", Route::Sheet);
}
