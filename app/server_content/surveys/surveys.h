#pragma once

#include "app/core/app_context.h"
#include "platform/async/task.h"
#include "platform/preferences/preferences.h"

/// Asks the person what the service wants to know, unless they have answered it or said that they never will.
/// Nobody waits for it, and it never fails.
Task<> showActiveSurvey(AppContext& context);

/// The surveys that a person skipped on this machine, oldest first.
QStringList dismissedSurveyIds(const Preferences& preferences, qint64 userId);
/// Keeps the last fifty.
void rememberDismissedSurvey(Preferences& preferences, qint64 userId, const QString& surveyId);

void addSurveys(AppContext& context);
