/*
 * Answers the survey route with a null survey, once sessions_.user() has taken the request.
 */
#include "service/inbox.h"

Inbox::Inbox(HttpServer& server, Sessions& sessions)
    : sessions_(sessions) {
    server.route("GET", "/api/active_survey", this, &Inbox::activeSurvey);
}

Reply Inbox::activeSurvey(Request request) {
    sessions_.user(request);
    return QJsonObject{{"survey", QJsonValue()}};
}
