#pragma once

class AppContext;

/// "AdminScreeningsPage".
void addAdminScreenings(AppContext& context);
