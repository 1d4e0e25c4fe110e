#pragma once

#include "service/accounts/accounts.h"
#include "service/configuration.h"
#include "service/rooms.h"

/// Two people and their rooms, for a first look at the client. Adds only what is missing.
Task<> addDemo(Database& database, Accounts& accounts, Rooms& rooms, QString password, QString origin);
