/*
 * Shows the favourites of the store as a list that can be searched, opened, shortened and
 * synchronised. Cards are not edited in place: a change in the store or a new query refreshes the
 * list, and load() builds all cards again. Entries are found by content key, so a card that is out
 * of date cannot open a stale record.
 */
#include "app/library/pages/favorites_page.h"

#include "app/core/notices.h"
#include "app/library/favorites_store.h"
#include "app/library/library_openers.h"

FavoritesPage::FavoritesPage()
    : favorites_([this](int) { return load(); }, [](const FavoriteCard& card) { return card.key(); }) {}

void FavoritesPage::opened() {
    connect(&app<FavoritesStore>(), &FavoritesStore::changed, &favorites_, &PagedListModel::refresh);
}

Task<PagedList<FavoriteCard>::Page> FavoritesPage::load() {
    co_await app<FavoritesStore>().prepare();
    // Everything fits on one page, so the list has no second one to ask for.
    PagedList<FavoriteCard>::Page page{.isLast = true};
    const QDateTime now = app<Clock>().now();
    const auto& sources = app<VideoSources>();
    for (const LibraryItem& favorite : sortedByAddTime(app<FavoritesStore>().load()))
        if (query_.isEmpty() || matchesQuery(favorite, sources, query_))
            page.items.emplace_back(favorite, now, sources);
    co_return page;
}

void FavoritesPage::toggleSearch() {
    isSearching_ = !isSearching_;
    applyFilter({});
}

void FavoritesPage::applyFilter(const QString& query) {
    // toggleSearch() passes an empty query, which reloads the list only if there was one before.
    // The signal goes out either way, because isSearching_ may have changed while the query did
    // not.
    const bool isNew = std::exchange(query_, query) != query;
    emit changed();
    if (isNew)
        favorites_.refresh();
}

Task<> FavoritesPage::openEntry(QString key) {
    for (const LibraryItem& favorite : app<FavoritesStore>().load())
        if (favorite.contentKey() == key)
            return openLibraryItem(context(), favorite);
    // The favourite may have been removed since its card was made; then there is nothing to open.
    return readyTask();
}

Task<> FavoritesPage::confirmRemove(QString key) {
    const bool isConfirmed = co_await app<Notices>().confirmDeleting(
        QStringLiteral("确认删除"), QStringLiteral("确定要删除这个收藏吗？"));
    if (isConfirmed)
        app<FavoritesStore>().remove(key);
}

Task<> FavoritesPage::syncWithServer() {
    if (isSyncing_)
        co_return;
    setSyncing(true);
    const Finally done(this, [this] { setSyncing(false); });
    // Taken before the wait, so that the messages after it do not need the page, which may be
    // closed by then.
    auto& notices = app<Notices>();
    try {
        // The synchronising goes on when the page closes, and removes nothing that nobody was asked about.
        co_await app<FavoritesStore>().syncWithServer(
            [page = QPointer(this)](int count) { return page ? page->mayRemove(count) : readyTask(false); });
        notices.showSnackBar(QStringLiteral("收藏同步成功"));
    } catch (const Failure& failure) {
        notices.showSnackBar(QStringLiteral("同步失败: ") + failure.message());
    }
}

Task<bool> FavoritesPage::mayRemove(int count) {
    Notices::Question question{.title = QStringLiteral("确认删除"),
                               .message = QStringLiteral("服务器上少了 %1 个收藏，这里也删除吗？").arg(count),
                               .confirmLabel = QStringLiteral("删除"),
                               .cancelLabel = QStringLiteral("保留"),
                               .isDestructive = true};
    // Whoever is asked sees them.
    setSyncing(false);
    const bool isWanted = co_await app<Notices>().confirm(std::move(question));
    setSyncing(true);
    co_return isWanted;
}

void FavoritesPage::setSyncing(bool isSyncing) {
    isSyncing_ = isSyncing;
    emit changed();
}
