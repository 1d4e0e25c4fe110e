#pragma once

#include "app/core/app_context.h"
#include "app/sources/quark/drive_entries.h"

/// The sub-titles that lie beside the videos of a room, as its record has them: each names its own video by
/// "base_url", which is that of the same place in `sources`. Of a video's own the best comes last, which players
/// show. What the drive does not give in time is left out, so it only fails with Cancelled.
Task<Json> subtitlesOfSeries(AppContext& context, std::vector<QuarkEntry> videos, Json sources);
