#include "app/admin/activities/admin_activities.h"

#include "app/core/navigator.h"

void addAdminActivities(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/AdminActivities");
    pages.add("DynamicUiAdminPage", "DynamicUiAdminPageView");
    pages.add("DynamicUiEditorSheet", "DynamicUiEditorSheetView", Route::Sheet);
    pages.add("DynamicUiJsonDialog", "DynamicUiJsonDialog", Route::Dialog);
}
