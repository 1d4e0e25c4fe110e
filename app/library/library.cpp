/*
 * Builds the stores of favourites, watch history and playback places and the object for video
 * sources inside the context, which must already hold the preferences, session, clock, pending
 * work and process settings, since they are fetched from it here.
 */
#include "app/library/library.h"

#include "app/core/process_settings.h"
#include "app/library/favorites_store.h"
#include "app/library/playback_progress_store.h"
#include "app/library/video_sources.h"
#include "app/library/watch_history_store.h"
#include "platform/clock/clock.h"

void addLibrary(AppContext& context) {
    auto& preferences = context.get<Preferences>();
    auto& session = context.get<AuthSession>();
    auto& clock = context.get<Clock>();
    context.add<FavoritesStore>(preferences, session, context.get<PendingWork>(), clock);
    context.add<WatchHistoryStore>(preferences, session, clock);
    const QString places = context.get<ProcessSettings>().dataFolder + "/video_progress.json";
    context.add<PlaybackProgressStore>(places, preferences, session, clock);
    context.add<VideoSources>();
}
