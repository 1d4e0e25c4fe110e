/*
 * Puts the service and the follow store into the app context, then registers two pages and three
 * sheets with the navigator. The objects fetched from the context are needed right here, so they
 * must be available before this runs.
 */
#include "app/sources/bangumi/bangumi.h"

#include "app/core/navigator.h"
#include "app/core/process_settings.h"
#include "app/sources/bangumi/bangumi_follow_store.h"
#include "app/sources/bangumi/bangumi_service.h"

void addBangumi(AppContext& context) {
    context.add<BangumiService>(context.get<ApiClient>(), context.get<Clock>(),
                                context.get<ProcessSettings>().dataFolder);
    context.add<BangumiFollowStore>(context.get<Preferences>());

    // These names are the ones passed to Navigator::open, so renaming one means changing its
    // callers too.
    const PagesOf pages(context.get<Navigator>(), "Kivora/Bangumi");
    pages.add("BangumiSchedulePage", "BangumiSchedulePageView");
    pages.add("BangumiDetailPage", "BangumiDetailPageView");
    pages.add("BangumiSeasonPicker", "BangumiSeasonPicker", Route::Sheet);
    pages.add("BangumiFilterSheet", "BangumiFilterSheet", Route::Sheet);
    pages.add("BangumiWatchStatusPicker", "BangumiWatchStatusPicker", Route::Sheet);
}
