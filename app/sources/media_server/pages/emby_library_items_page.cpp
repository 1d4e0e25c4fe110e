/*
 * Loads a library page by page in the chosen order, leaving out items that are not playable.
 * Changing the field or the direction resets the list, as positions in the old order mean nothing
 * in the new one. loadPage keeps in starts_ where each page begins on the server.
 */
#include "app/sources/media_server/pages/emby_library_items_page.h"

QVariantList EmbyLibraryItemsPage::sortOptions() const {
    const auto option = [](const char* name, const char* value) {
        return QVariantMap{{"name", QString::fromUtf8(name)}, {"value", value}};
    };
    return {option("添加日期", "DateCreated"), option("名称", "SortName"), option("年份", "ProductionYear"),
            option("评分", "CommunityRating")};
}

void EmbyLibraryItemsPage::selectSort(const QString& field) {
    sortBy_ = field;
    emit changed();
    items_.reset();
}

void EmbyLibraryItemsPage::toggleSortOrder() {
    isDescending_ = !isDescending_;
    emit changed();
    items_.reset();
}

Task<EmbyLibraryItemsPage::Items::Page> EmbyLibraryItemsPage::loadPage(int page) {
    if (page == 1)
        starts_ = std::make_shared<std::vector<int>>(1, 0);
    // Held locally, so a run still waiting when page 1 starts anew writes to its own list, not the
    // new one.
    const auto starts = starts_;
    int start = starts->at(size_t(page) - 1);
    Items::Page loaded;
    // A page may hold nothing but what is not shown here.
    while (loaded.items.empty() && !loaded.isLast) {
        const QString order = isDescending_ ? QStringLiteral("Descending") : QStringLiteral("Ascending");
        const Task<Json> asking = provider().ask([=, this](EmbyApi& api) {
            return api.getLibraryItems(itemTypesOf(collectionType_), libraryId_, sortBy_, order, start);
        });
        const Json answer = co_await asking;
        const Json& items = listAt(answer, "Items");
        start += int(items.size());
        // Without a total the default is start + 1, which start never reaches, so only an empty
        // answer ends the list.
        loaded.isLast = items.empty() || start >= intAt(answer, "TotalRecordCount", start + 1);
        for (const Json& item : items)
            if (isPlayableItem(item))
                loaded.items.push_back(mediaCard(item, provider().addresses()));
    }
    // Cuts off what an earlier load of this page noted. If page 1 gets 50 records and shows 48,
    // the list becomes 0, 50 and page 2 asks from 50.
    starts->resize(size_t(page));
    starts->push_back(start);
    co_return loaded;
}
