#pragma once

#include "platform/text/json.h"

/// The order of the lobby's lists: rooms with somebody in them first, then what changed last; those that do
/// not tell when they changed stand at the end, in the order in which they came.
Json sortedLobbyRooms(const Json& rooms);
