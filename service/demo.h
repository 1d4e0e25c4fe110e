#pragma once

#include "service/accounts/accounts.h"
#include "service/configuration.h"
#include "service/favorites.h"
#include "service/rooms.h"
#include "service/watch_records.h"

/// Two people, their rooms and a video to start with, for a first look at the client. Adds only what is
/// missing.
Task<> addDemo(Database& database, Accounts& accounts, Configuration& configuration, Rooms& rooms,
               Favorites& favorites, WatchRecords& watchRecords, QString password, QString origin);
