#include "app/admin/accounts/admin_accounts.h"

#include "app/core/navigator.h"

void addAdminAccounts(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/AdminAccounts");
    pages.add("AdminUsersPage", "AdminUsersPageView");
    pages.add("AdminUserSheet", "AdminUserSheet", Route::Sheet);
    pages.add("EditUserSheet", "EditUserSheet", Route::Sheet);
    pages.add("DisableUserDialog", "DisableUserDialog", Route::Dialog);
    pages.add("DeviceBansAdminPage", "DeviceBansAdminPageView");
    pages.add("BanDeviceSheet", "BanDeviceSheet", Route::Sheet);
    pages.add("TitleAdminPage", "TitleAdminPageView");
}
