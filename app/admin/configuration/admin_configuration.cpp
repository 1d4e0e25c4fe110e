/*
 * Registers the configuration page and the sheet for one starter entry, so that the navigator can
 * open both.
 */
#include "app/admin/configuration/admin_configuration.h"

#include "app/core/navigator.h"

void addAdminConfiguration(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/AdminConfiguration");
    pages.add("AdminAppConfigPage", "AdminAppConfigPageView");
    pages.add("StarterEntrySheet", "StarterEntrySheet", Route::Sheet);
}
