#pragma once

class AppContext;

/// The pages of the administration that show how the service is used: "VisitStatsPage",
/// "ObservabilityDashboardPage" and "RegistrationStatsPage".
void addAdminFigures(AppContext& context);
