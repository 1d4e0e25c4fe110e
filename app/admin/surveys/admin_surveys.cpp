/*
 * Registers the three survey screens under the names that Navigator opens them by: the list and
 * the answers as pages, the editor as a sheet.
 */
#include "app/admin/surveys/admin_surveys.h"

#include "app/core/navigator.h"

void addAdminSurveys(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/AdminSurveys");
    pages.add("SurveyAdminPage", "SurveyAdminPageView");
    pages.add("SurveyEditorSheet", "SurveyEditorSheetView", Route::Sheet);
    pages.add("SurveyAnswersPage", "SurveyAnswersPageView");
}
