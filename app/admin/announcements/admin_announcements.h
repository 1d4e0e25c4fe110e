#pragma once

class AppContext;

/// "AnnouncementsAdminPage".
void addAdminAnnouncements(AppContext& context);
