#pragma once

#include "app/core/auth_session.h"

/// What the client asks the service about surveys. None of these is asked for while nobody is signed in.

/// Null when there is none for the person, or the service could not say.
Task<Json> fetchActiveSurvey(AuthSession& session);
Task<QStringList> fetchAnsweredSurveyIds(AuthSession& session);
/// Gives the results so far, null when there are none to be seen. Fails with the text for the person.
Task<Json> submitSurveyAnswer(AuthSession& session, Json body);
/// The person never wants to see it again. False when the service has not taken it.
Task<bool> dismissSurvey(AuthSession& session, QString surveyId);
/// Null when they are not to be seen.
Task<Json> fetchSurveyResults(AuthSession& session, QString surveyId);

/// The service's own reason, or that it failed.
QString extractSubmitError(const HttpReply& reply);
