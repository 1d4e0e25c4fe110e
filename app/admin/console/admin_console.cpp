/*
 * Registers the administration's menu page with the Navigator, under the name that opens it.
 */
#include "app/admin/console/admin_console.h"

#include "app/core/navigator.h"

void addAdminConsole(AppContext& context) {
    PagesOf(context.get<Navigator>(), "Kivora/AdminConsole").add("AdminConsolePage", "AdminConsolePageView");
}
