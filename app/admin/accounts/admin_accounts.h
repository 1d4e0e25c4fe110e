#pragma once

class AppContext;

/// "AdminUsersPage", "DeviceBansAdminPage" and "TitleAdminPage", with their forms.
void addAdminAccounts(AppContext& context);
