#pragma once

class AppContext;

/// The pages of the administration where reports and requests of people wait for a decision.
void addAdminReports(AppContext& context);
