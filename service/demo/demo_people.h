#pragma once

#include "service/people/social_graph.h"

/// The id of one of the demo's people, who may have taken another name since; 0 when there is nobody.
qint64 demoPerson(const Database& database, const QString& name);

/// Those who only follow "demo", enough for a second page.
QStringList demoFollowers();

/// Faces, signatures, followers, blocked people and today's ranking.
void addDemoPeople(Database& database, SocialGraph& graph, const QString& origin);
