/*
 * Keeps one item of the media server, as the film and series pages share it. Opening or retrying
 * sends the requests for the details, the subclass's own part and the similar items side by side,
 * and the loading state ends once the first two are through. What arrives goes into `item_`; the
 * name, pictures, facts and favourite state are worked out from it anew whenever `changed` makes
 * the view read them. A failed request leaves `item_` as its opener or an earlier answer has
 * filled it.
 */
#include "app/sources/media_server/pages/media_item_page.h"

#include "app/core/notices.h"
#include "app/library/watch_history_store.h"
#include "platform/text/log.h"

void MediaItemPage::opened() {
    // When progress is reported elsewhere, the item is fetched again without a new history entry,
    // and a failure goes only to the log.
    connect(&provider(), &EmbyProvider::watchedChanged, this, &MediaItemPage::refreshDetails);
    load();
}

void MediaItemPage::retry() {
    isLoading_ = true;
    emit changed();
    load();
}

Task<> MediaItemPage::load() {
    // Before the first await each of them has sent its question.
    const Task<> details = loadDetails();
    // Not awaited like the other two: the similar items have their own signal and may come after
    // loading has ended.
    const Task<> more = loadMore();
    loadSimilar();
    co_await details;
    co_await more;
    isLoading_ = false;
    emit changed();
}

Task<> MediaItemPage::loadDetails() {
    const Task<Json> asking = provider().ask([id = itemId_](EmbyApi& api) { return api.getItem(id); });
    try {
        item_ = co_await asking;
        emit changed();
        // Only after the answer, since title, kind and year are taken from `item_`.
        recordHistory();
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(QStringLiteral("加载详情失败: ") + failure.message());
    }
}

Task<> MediaItemPage::refreshDetails() {
    const Task<Json> asking = provider().ask([id = itemId_](EmbyApi& api) { return api.getItem(id); });
    try {
        item_ = co_await asking;
        emit changed();
    } catch (const Failure& failure) {
        logLine(QStringLiteral("加载详情失败: ") + failure.message());
    }
}

Task<> MediaItemPage::loadSimilar() {
    const Task<Json> asking =
        provider().ask([id = itemId_](EmbyApi& api) { return api.getSimilarItems(id); });
    try {
        const Json items = co_await asking;
        similar_ = mediaCards(items, provider().addresses());
        emit similarChanged();
    } catch (const Failure& failure) {
        logLine(QStringLiteral("加载相似推荐失败: ") + failure.message());
    }
}

void MediaItemPage::recordHistory() {
    const QString title = name();
    app<WatchHistoryStore>().addEntry({{"title", title.isEmpty() ? QStringLiteral("未知标题") : title},
                                       {"videoUrl", QStringLiteral("emby://") + itemId_},
                                       {"imageUrl", withoutAccessKey(provider().addresses().poster(itemId_))},
                                       {"subtitle", kindAndYear(item_)},
                                       {"description", overview()},
                                       {"itemId", itemId_},
                                       {"itemType", textAt(item_, "Type")},
                                       {"serverId", serverId_}});
}

QString MediaItemPage::backdrop() const {
    const EmbyAddresses addresses = provider().addresses();
    return listAt(item_, "BackdropImageTags").empty() ? addresses.poster(itemId_)
                                                      : addresses.backdrop(itemId_);
}

QString MediaItemPage::logo() const {
    const QString tag = textAt(objectAt(item_, "ImageTags"), "Logo");
    return tag.isEmpty() ? QString() : provider().addresses().itemImage(itemId_, "Logo", 100, 0, tag);
}

Task<> MediaItemPage::toggleFavorite() {
    // A second press while the first is still under way is dropped, so two opposite wishes cannot
    // overtake each other.
    if (item_.empty() || isSettingFavorite_)
        co_return;
    const bool isWanted = !isFavorite();
    isSettingFavorite_ = true;
    const Task<Json> asking =
        provider().ask([id = itemId_, isWanted](EmbyApi& api) { return api.setFavorite(id, isWanted); });
    try {
        co_await asking;
        // Set only once the server has agreed; after a failure the old state still shows.
        item_["UserData"]["IsFavorite"] = isWanted;
        emit changed();
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(QStringLiteral("操作失败: ") + failure.message());
    }
    isSettingFavorite_ = false;
}
