#pragma once

#include "app/library/video_sources.h"

/// Fresh addresses for the episodes of rooms that play videos of bilibili. Those that the site gives out last
/// some hours.

/// How long the addresses of a room's episode still play, as far as they say it.
AddressState bilibiliAddressState(const Json& room, int episode, const QDateTime& now);

/// Gives the episode's entry with new addresses. Fails with NotRenewable where its region is blocked.
Task<Json> renewBilibiliEpisode(AppContext& context, Json room, int episode);
