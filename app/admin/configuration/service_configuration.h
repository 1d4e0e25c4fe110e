#pragma once

#include "app/core/app_context.h"
#include "platform/async/task.h"
#include "platform/text/json.h"

#include <map>

/// The configuration as administrators get and send it. What is sent goes on when the page closes meanwhile,
/// and tells the person how it went.

struct ServiceConfiguration {
    /// The object that all clients read. What the page does not show goes back unchanged.
    Json main = Json::object();
    /// The values that are kept one by one.
    int pointsPerCheckIn = 1;
};

/// Reads the whole answer before any of it counts; a Failure when it is not as it should be.
Task<ServiceConfiguration> loadConfiguration(AppContext& context);
/// Sets the values at these paths, and leaves all else as the service has it by now: another administrator
/// may have changed it. Gives the whole once the service has accepted it; the client then lives by it, too.
Task<std::optional<Json>> saveConfiguration(AppContext& context, std::map<QString, Json> changes);
/// The same for the points, which wait for the number that was sent before, so that the last one stays.
Task<bool> savePoints(AppContext& context, std::optional<Task<bool>> before, int points);
