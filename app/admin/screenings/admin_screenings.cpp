#include "app/admin/screenings/admin_screenings.h"

#include "app/core/navigator.h"

void addAdminScreenings(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/AdminScreenings");
    pages.add("AdminScreeningsPage", "AdminScreeningsPageView");
    pages.add("ScreeningEditorDialog", "ScreeningEditorDialogView", Route::Sheet);
}
