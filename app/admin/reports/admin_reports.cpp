/*
 * Registers three pages and two sheets with the Navigator; openAdminEditor opens the sheets by the
 * names given here, so both places have to agree.
 */
#include "app/admin/reports/admin_reports.h"

#include "app/core/navigator.h"

void addAdminReports(AppContext& context) {
    const PagesOf reports(context.get<Navigator>(), "Kivora/AdminReports");
    reports.add("ReportsAdminPage", "ReportsAdminPageView");
    reports.add("ProcessReportSheet", "ProcessReportSheet", Route::Sheet);
    reports.add("ReportedUsersAdminPage", "ReportedUsersAdminPageView");
    reports.add("BanUserSheet", "BanUserSheet", Route::Sheet);
    reports.add("DeletionRequestsAdminPage", "DeletionRequestsAdminPageView");
}
