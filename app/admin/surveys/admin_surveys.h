#pragma once

class AppContext;

/// "SurveyAdminPage", where administrators write surveys and read the answers.
void addAdminSurveys(AppContext& context);
