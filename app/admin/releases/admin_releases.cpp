/*
 * Registers the view of the versions page and its two dialogs, which open as sheets under the
 * names openEditor() is given.
 */
#include "app/admin/releases/admin_releases.h"

#include "app/core/navigator.h"

void addAdminReleases(AppContext& context) {
    const PagesOf releases(context.get<Navigator>(), "Kivora/AdminReleases");
    releases.add("AdminAppVersionsPage", "AdminAppVersionsPageView");
    releases.add("AppVersionPublishDialog", "AppVersionPublishDialogView", Route::Sheet);
    releases.add("AppVersionEditDialog", "AppVersionEditDialogView", Route::Sheet);
}
