#pragma once

class AppContext;

/// "DynamicUiAdminPage", where administrators write the screens that the service describes.
void addAdminActivities(AppContext& context);
