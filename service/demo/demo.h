#pragma once

#include "service/accounts/accounts.h"
#include "service/content/configuration.h"
#include "service/people/favorites.h"
#include "service/people/private_chats.h"
#include "service/people/watch_records.h"
#include "service/rooms/rooms.h"
#include "service/rooms/screenings.h"

/// What the demo fills.
struct DemoAreas {
    Database& database;
    Accounts& accounts;
    Configuration& configuration;
    Rooms& rooms;
    Screenings& screenings;
    Favorites& favorites;
    WatchRecords& watchRecords;
    SocialGraph& graph;
    PrivateChats& chats;
};

/// Two people and their neighbours, rooms and videos, for a first look at the client. "demo" is an
/// administrator. Adds only what is missing.
Task<> addDemo(DemoAreas areas, QString password, QString origin);
