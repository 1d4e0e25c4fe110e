#pragma once

#include "platform/clock/clock.h"
#include "platform/text/json.h"

/// A room as an entry of what one has watched. Without a position, where the room's owner was.
Json nowPlayingMediaItem(const Json& room, std::optional<milliseconds> position);
