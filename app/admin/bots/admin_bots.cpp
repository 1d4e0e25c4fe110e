#include "app/admin/bots/admin_bots.h"

#include "app/core/navigator.h"

void addAdminBots(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/AdminBots");
    pages.add("BotAdminPage", "BotAdminPageView");
    pages.add("BotAccountSheet", "BotAccountSheetView", Route::Sheet);
}
