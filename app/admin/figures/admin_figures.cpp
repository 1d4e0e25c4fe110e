/*
 * Registers the three pages of figures with the Navigator, which also makes their entries appear
 * in the administration's menu.
 */
#include "app/admin/figures/admin_figures.h"

#include "app/core/navigator.h"

void addAdminFigures(AppContext& context) {
    PagesOf pages(context.get<Navigator>(), "Kivora/AdminFigures");
    pages.add("VisitStatsPage", "VisitStatsPageView");
    pages.add("ObservabilityDashboardPage", "ObservabilityDashboardPageView");
    pages.add("RegistrationStatsPage", "RegistrationStatsPageView");
}
