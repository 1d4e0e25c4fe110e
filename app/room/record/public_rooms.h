#pragma once

#include "platform/async/task.h"

class AppConfigProvider;
class Notices;

/// Up to so many people a room is private.
constexpr int mostInPrivateOnly = 3;

/// Whether the service offers rooms to everybody.
bool isPublicRoomsEnabled(const AppConfigProvider& config);

/// Everybody will see the room: the person has to mean it.
Task<bool> confirmPublicRoom(Notices& notices);
