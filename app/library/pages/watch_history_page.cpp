#include "app/library/pages/watch_history_page.h"

#include "app/core/notices.h"
#include "app/library/favorites_store.h"
#include "app/library/library_openers.h"
#include "app/library/playback_progress_store.h"
#include "app/library/watch_history_store.h"

WatchHistoryPage::WatchHistoryPage()
    : groups_([this](int) { return load(); }, [](const WatchHistoryGroup& group) { return group.key(); }) {}

void WatchHistoryPage::opened() {
    connect(&app<WatchHistoryStore>(), &WatchHistoryStore::changed, &groups_, &PagedListModel::refresh);
    connect(&app<FavoritesStore>(), &FavoritesStore::changed, &groups_, &PagedListModel::refresh);
}

Task<PagedList<WatchHistoryGroup>::Page> WatchHistoryPage::load() {
    co_await app<FavoritesStore>().prepare();
    PagedList<WatchHistoryGroup>::Page page{.items = groupEntries(app<WatchHistoryStore>().load()),
                                            .isLast = true};
    QHash<QString, Json> progress;
    for (Json& entry : app<PlaybackProgressStore>().loadAll())
        progress.insert(textAt(entry, "url"), std::move(entry));
    auto& favorites = app<FavoritesStore>();
    const QSet<QString> favoriteKeys = favorites.loadFavoriteKeys();
    for (WatchHistoryGroup& group : page.items) {
        const LibraryItem& newest = group.newest();
        group.now = app<Clock>().now();
        group.sources = &app<VideoSources>();
        // An address alone may be that of another server's film.
        group.isFavorite =
            (favoriteKeys.contains(newest.videoUrl()) || favoriteKeys.contains(newest.contentKey())) &&
            favorites.isFavorite(newest);
        for (const LibraryItem& entry : group.entries)
            if (group.progress.is_null())
                group.progress = progress.value(entry.progressKey());
    }
    dropVanishedSelection(page.items);
    co_return page;
}

void WatchHistoryPage::dropVanishedSelection(const std::vector<WatchHistoryGroup>& groups) {
    if (selected_.isEmpty())
        return;
    QStringList left;
    for (const WatchHistoryGroup& group : groups)
        if (selected_.contains(group.key()))
            left.append(group.key());
    selected_ = left;
    isSelecting_ = !left.isEmpty();
    emit selectionChanged();
}

std::optional<WatchHistoryGroup> WatchHistoryPage::find(const QString& key) const {
    for (int row = 0; row < groups_.count(); ++row)
        if (WatchHistoryGroup group = groups_.at(row); group.key() == key)
            return group;
    return std::nullopt;
}

void WatchHistoryPage::startSelection() {
    isSelecting_ = true;
    emit selectionChanged();
}

void WatchHistoryPage::exitSelection() {
    isSelecting_ = false;
    selected_.clear();
    emit selectionChanged();
}

void WatchHistoryPage::toggleSelection(const QString& key) {
    if (!selected_.removeOne(key))
        selected_.append(key);
    isSelecting_ = !selected_.isEmpty();
    emit selectionChanged();
}

void WatchHistoryPage::toggleAll() {
    const bool wasAll = isAllSelected();
    selected_.clear();
    for (int row = 0; row < groups_.count() && !wasAll; ++row)
        selected_.append(groups_.at(row).key());
    emit selectionChanged();
}

Task<> WatchHistoryPage::openEntry(QString key) {
    const std::optional<WatchHistoryGroup> group = find(key);
    if (!group)
        co_return;
    co_await openLibraryItem(context(), group->newest());
    groups_.refresh();
}

Task<> WatchHistoryPage::toggleFavorite(QString key) {
    const std::optional<WatchHistoryGroup> group = find(key);
    if (!group)
        co_return;
    auto& notices = app<Notices>();
    const bool isFavorite = app<FavoritesStore>().toggleFavorite(group->newest().record());
    try {
        co_await app<Preferences>().saved();
        notices.showSuccessToast(isFavorite ? QStringLiteral("已添加到收藏") : QStringLiteral("已取消收藏"));
    } catch (const Failure& failure) {
        notices.showErrorToast(failure.message());
    }
}

void WatchHistoryPage::deleteGroups(QStringList keys) {
    for (const QString& key : std::as_const(keys))
        app<WatchHistoryStore>().removeGroup(key);
    exitSelection();
}

Task<> WatchHistoryPage::confirmDeleteSelected() {
    if (selected_.isEmpty())
        co_return;
    const bool isConfirmed = co_await app<Notices>().confirmDeleting(
        QStringLiteral("删除历史记录"), QStringLiteral("确定删除选中的 %1 组记录吗？").arg(selected_.size()));
    if (isConfirmed)
        deleteGroups(selected_);
}

Task<> WatchHistoryPage::confirmClear() {
    auto& notices = app<Notices>();
    Notices::Question question{.title = QStringLiteral("清空历史记录"),
                               .message = QStringLiteral("确定要清空所有观看历史吗？此操作不可恢复。"),
                               .confirmLabel = QStringLiteral("清空"),
                               .cancelLabel = QStringLiteral("取消"),
                               .isDestructive = true};
    const bool isConfirmed = co_await notices.confirm(std::move(question));
    if (!isConfirmed)
        co_return;
    app<WatchHistoryStore>().clear();
    exitSelection();
    try {
        co_await app<Preferences>().saved();
        notices.showSuccessToast(QStringLiteral("历史记录已清空"));
    } catch (const Failure& failure) {
        notices.showErrorToast(failure.message());
    }
}
