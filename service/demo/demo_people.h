#pragma once

#include "service/people/social_graph.h"

/// Those who only follow "demo", enough for a second page.
QStringList demoFollowers();

/// Faces, signatures, followers, blocked people and today's ranking.
void addDemoPeople(Database& database, SocialGraph& graph, const QString& origin);
