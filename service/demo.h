#pragma once

#include "service/accounts/accounts.h"
#include "service/configuration.h"
#include "service/rooms.h"
#include "service/screenings.h"

/// Two people and their neighbours, rooms and videos, for a first look at the client. "demo" is an administrator.
/// Adds only what is missing.
Task<> addDemo(Database& database, Accounts& accounts, Configuration& configuration, Rooms& rooms,
               Screenings& screenings, QString password, QString origin);
