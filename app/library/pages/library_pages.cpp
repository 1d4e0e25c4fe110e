/*
 * Registers the pages of the library with the navigator, each name paired with the view that shows
 * it.
 */
#include "app/library/pages/library_pages.h"

#include "app/core/navigator.h"

void addLibraryPages(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/LibraryPages");
    pages.add("FavoritesPage", "FavoritesPageView");
    pages.add("WatchHistoryPage", "WatchHistoryPageView");
    pages.add("ViewingArchivePage", "ViewingArchivePageView");
    pages.add("VideoDetailPage", "VideoDetailPageView");
}
