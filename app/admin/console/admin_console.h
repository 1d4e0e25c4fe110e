#pragma once

class AppContext;

/// "AdminConsolePage", which leads to all pages of the administration.
void addAdminConsole(AppContext& context);
