#pragma once

#include "service/people/social_graph.h"

/// What people show of themselves, how they are found, and how active they are.
class People {
public:
    People(HttpServer& server, Database& database, Sessions& sessions, SocialGraph& graph);

private:
    Reply profile(Request request);
    /// Signature, tags and what others may see.
    Reply changeSettings(Request request);
    Reply find(Request request);
    Reply recommend(Request request);
    Reply rank(Request request);
    Reply report(Request request);
    Reply listTitled(Request request);
    Reply giveTitle(Request request);

    QJsonObject settingsOf(qint64 userId) const;

    Database& database_;
    Sessions& sessions_;
    SocialGraph& graph_;
};
