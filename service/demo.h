#pragma once

#include "service/accounts/accounts.h"
#include "service/configuration.h"
#include "service/favorites.h"
#include "service/private_chats.h"
#include "service/rooms.h"
#include "service/screenings.h"
#include "service/watch_records.h"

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
