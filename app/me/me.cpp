/*
 * Adds the check-in service to the context and the four pages to the navigator. CheckIn is built
 * from three services that it takes from the same context.
 */
#include "app/me/me.h"

#include "app/core/navigator.h"
#include "app/me/check_in.h"

void addMe(AppContext& context) {
    context.add<CheckIn>(context.get<AuthSession>(), context.get<Clock>(), context.get<Preferences>());
    const PagesOf pages(context.get<Navigator>(), "Kivora/Me");
    pages.add("CheckInPage", "CheckInPageView");
    pages.add("CheckInRecordsSheet", "CheckInRecordsSheetView", Route::Sheet);
    pages.add("InvitePage", "InvitePageView");
    pages.add("AnnualReportPage", "AnnualReportPageView");
}
