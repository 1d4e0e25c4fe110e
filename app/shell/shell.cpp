/*
 * Makes the home page and its own pages known to the context's navigator by name; only the
 * maintenance notice is a dialog.
 */
#include "app/shell/shell.h"

#include "app/core/navigator.h"

void addShell(AppContext& context) {
    const PagesOf shell(context.get<Navigator>(), "Kivora/Shell");
    shell.add("/home", "HomeShellPageView");
    shell.add("ToolsCenterPage", "ToolsCenterPageView");
    shell.add("MeTab", "MeTabView");
    shell.add("MePage", "MePageView");
    shell.add("MaintenanceDialog", "MaintenanceDialogView", Route::Dialog);
}
