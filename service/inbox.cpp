#include "service/inbox.h"

Inbox::Inbox(HttpServer& server, Sessions& sessions)
    : sessions_(sessions) {
    server.route("GET", "/api/social/unread-count", this, &Inbox::unreadCount);
    server.route("GET", "/api/active_survey", this, &Inbox::activeSurvey);
}

Reply Inbox::unreadCount(Request request) {
    sessions_.user(request);
    return QJsonObject{{"total_unread", 0}};
}

Reply Inbox::activeSurvey(Request request) {
    sessions_.user(request);
    return QJsonObject{{"survey", QJsonValue()}};
}
