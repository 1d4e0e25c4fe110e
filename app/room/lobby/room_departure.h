#pragma once

#include "app/core/app_context.h"
#include "platform/async/task.h"
#include "platform/text/json.h"

/// The ways out of a room for good: its owner deletes it, everybody else leaves it. They ask first and tell
/// how it went.

/// Each of the two homes says it in its own way.
enum class HomeStyle { current, classic };

/// True when the room is no longer the person's.
Task<bool> leaveOrDeleteRoom(AppContext& context, Json room, HomeStyle style = HomeStyle::current);
/// Several at once. False when nothing was done.
Task<bool> leaveOrDeleteRooms(AppContext& context, Json rooms);
