/*
 * Registers the pages of bilibili with the navigator and the site itself as a video source. The
 * source carries the functions by which links are recognised, the state of stored addresses is
 * judged and new addresses are found.
 */
#include "app/sources/bilibili/pages/bilibili_pages.h"

#include "app/core/navigator.h"
#include "app/library/video_sites.h"
#include "app/library/video_sources.h"
#include "app/sources/bilibili/bilibili_links.h"
#include "app/sources/bilibili/pages/bilibili_renewal.h"

void addBilibiliPages(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/BilibiliPages");
    pages.add("BilibiliParsePage", "BilibiliParsePageView");
    pages.add("BilibiliSearchPage", "BilibiliSearchPageView");
    pages.add("BilibiliTvLoginDialog", "BilibiliTvLoginDialogView", Route::Dialog);
    VideoSource site{.id = "bilibili",
                     .name = "B站",
                     .icon = "smart_display",
                     .tone = "site",
                     .scheme = "bilibili://",
                     .domains = bilibiliDomains(),
                     .links = {.isOwn = isBilibiliFilmLink, .page = "BilibiliParsePage"},
                     .renewal = {.kind = "bilibili", .name = "B站"}};
    site.renewal.addressState = bilibiliAddressState;
    // Holds the context by reference, so the context must outlive the registered source. The third
    // argument is not used.
    site.renewal.renew = [&context](Json room, int episode, bool) {
        return renewBilibiliEpisode(context, std::move(room), episode);
    };
    context.get<VideoSources>().add(std::move(site));
}
