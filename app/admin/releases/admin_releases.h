#pragma once

class AppContext;

/// "AdminAppVersionsPage", where administrators publish the client's versions.
void addAdminReleases(AppContext& context);
