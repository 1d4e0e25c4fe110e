#include "app/admin/announcements/admin_announcements.h"

#include "app/core/navigator.h"

void addAdminAnnouncements(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/AdminAnnouncements");
    pages.add("AnnouncementsAdminPage", "AnnouncementsAdminPageView");
    pages.add("AnnouncementEditorDialog", "AnnouncementEditorDialogView", Route::Sheet);
    pages.add("RoomBroadcastSheet", "RoomBroadcastSheetView", Route::Sheet);
}
