/*
 * Registers the routes of the downloads module with the navigator; two names lead to the same
 * page, and the episode picker opens as a sheet.
 */
#include "app/library/downloads/pages/downloads_pages.h"

#include "app/core/navigator.h"

void addDownloadsPages(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/DownloadsPages");
    pages.add("OfflineDownloadsPage", "OfflineDownloadsPageView");
    pages.add("/downloads", "OfflineDownloadsPageView");
    pages.add("DownloadEpisodePicker", "DownloadEpisodePickerView", Route::Sheet);
}
