/*
 * Turns the answer into tiles and cards; an answer that is no object leaves both lists unchanged.
 */
#include "app/admin/figures/observability_dashboard_page.h"

#include "app/admin/console/admin_request.h"
#include "app/admin/figures/dashboard_figures.h"

void ObservabilityDashboardPage::take(const Json& reply, const DayRange&) {
    const Json& figures = requiredObject(reply);
    metrics_ = summaryMetrics(figures);
    sections_ = dashboardSections(figures);
}
