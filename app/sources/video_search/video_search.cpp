/*
 * Registers the two search pages with the navigator, each with the view that shows it.
 */
#include "app/sources/video_search/video_search.h"

#include "app/core/navigator.h"

void addVideoSearch(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/VideoSearch");
    pages.add("VideoSearchPage", "VideoSearchPageView");
    pages.add("AnimeTabPage", "AnimeTabPageView");
}
