#pragma once

#include "app/core/app_context.h"
#include "platform/async/task.h"
#include "platform/text/json.h"

/// Fresh addresses for the episodes of rooms that play videos of bilibili. Those that the site gives out last
/// some hours.

/// The address says that it ends within ten minutes, or has ended.
bool isDeadlineExpiring(const QString& address, const QDateTime& now);
/// Whether an episode of the room needs a new address now.
bool isBilibiliEpisodeStale(const Json& room, int episode, const QDateTime& now);

/// Gives the episode's entry with new addresses. Fails with NotRenewable where its region is blocked.
Task<Json> renewBilibiliEpisode(AppContext& context, Json room, int episode);
