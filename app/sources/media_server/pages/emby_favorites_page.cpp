/*
 * Loads one page of favourites of one type as cards and passes on the server's total.
 */
#include "app/sources/media_server/pages/emby_favorites_page.h"

Task<EmbyFavoritesPage::Items::Page> EmbyFavoritesPage::loadPage(QString type, int page, int* total) {
    // Pages count from 1 and hold 20: page 3 starts at 40.
    const int start = (page - 1) * 20;
    const Task<Json> asking =
        provider().ask([type, start](EmbyApi& api) { return api.getFavoriteItems(type, start); });
    const Json answer = co_await asking;
    const Json& items = listAt(answer, "Items");
    *total = int(intAt(answer, "TotalRecordCount"));
    emit changed();
    Items::Page loaded;
    // With 45 in all, page 3 starts at 40, brings 5 and is the last.
    loaded.isLast = start + int(items.size()) >= *total;
    for (const Json& item : items)
        loaded.items.push_back(mediaCard(item, provider().addresses()));
    co_return loaded;
}
