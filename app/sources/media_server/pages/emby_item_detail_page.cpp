/*
 * Fetches the seasons of one item and shows them as cards, then fills in how many episodes each
 * has. loadSeasons publishes the list first and afterwards runs countEpisodes for one season at a
 * time; both write to seasons_ and emit seasonsChanged. openSeason hands the chosen card's data to
 * the next page.
 */
#include "app/sources/media_server/pages/emby_item_detail_page.h"

#include "platform/text/log.h"

Task<> EmbyItemDetailPage::loadMore() {
    // Started but not awaited, so the finished task returned below does not hold the page up.
    loadSeasons();
    return readyTask();
}

QVariantList EmbyItemDetailPage::seasons() const {
    QVariantList list;
    for (const MediaCard& season : seasons_)
        list.append(QVariant::fromValue(season));
    return list;
}

Task<> EmbyItemDetailPage::loadSeasons() {
    areSeasonsLoading_ = true;
    seasonsProblem_.clear();
    emit seasonsChanged();
    const Task<Json> asking = provider().ask([id = itemId()](EmbyApi& api) { return api.getSeasons(id); });
    try {
        const Json seasons = co_await asking;
        // Cleared only once the answer is here: after a failed reload the earlier seasons stay,
        // next to the problem text.
        seasons_.clear();
        for (const Json& season : seasons) {
            MediaCard card = mediaCard(season, provider().addresses());
            card.title = seasonLabel(season, int(seasons_.size()));
            card.badge.clear();
            seasons_.push_back(std::move(card));
        }
    } catch (const Failure& failure) {
        seasonsProblem_ = QStringLiteral("加载季列表失败: ") + failure.message();
    }
    areSeasonsLoading_ = false;
    emit seasonsChanged();
    // One after the other: a series may have dozens, and its server stand at somebody's home.
    const std::vector<MediaCard> seasons = seasons_;
    // Walks a copy, because a reload during one of the waits may rebuild seasons_ and invalidate
    // its iterators.
    for (const MediaCard& season : seasons)
        co_await countEpisodes(season.id);
}

Task<> EmbyItemDetailPage::countEpisodes(QString seasonId) {
    const Task<Json> asking = provider().ask(
        [series = itemId(), seasonId](EmbyApi& api) { return api.getEpisodes(series, seasonId); });
    try {
        const Json episodes = co_await asking;
        // Found again by id, since the list may have been replaced during the wait; a season that
        // is gone matches nothing.
        for (MediaCard& season : seasons_)
            if (season.id == seasonId)
                season.badge = QStringLiteral("%1 集").arg(episodes.size());
        emit seasonsChanged();
    } catch (const Failure& failure) {
        logLine(QStringLiteral("加载季剧集数量失败: ") + failure.message());
    }
}

void EmbyItemDetailPage::openSeason(int index) {
    const MediaCard& season = seasons_[size_t(index)];
    app<Navigator>().show(QStringLiteral("EmbySeriesPage"), {{"seriesId", itemId()},
                                                             {"seasonId", season.id},
                                                             {"serverId", serverId()},
                                                             {"seriesName", name()},
                                                             {"seasonName", season.title},
                                                             {"seriesItem", item()}});
}
