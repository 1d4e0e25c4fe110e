#pragma once

class AppContext;

/// "AdminAppConfigPage", where administrators edit the configuration that all clients read.
void addAdminConfiguration(AppContext& context);
