/*
 * Searches the server and splits what it finds into single films and episodes grouped by series;
 * before a search it offers recommendations. search drives the state flags and passes answers to
 * showResults, which rebuilds both lists. hasSearched_ decides whether coming back to the page
 * reloads the recommendations.
 */
#include "app/sources/media_server/pages/emby_search_page.h"

#include "app/core/notices.h"
#include "platform/text/log.h"

Task<> EmbySearchPage::loadRecommendations() {
    // Counts as loading only while there is nothing to show, so a later reload leaves the present
    // ones in view.
    areRecommendationsLoading_ = recommendations_.isEmpty();
    emit recommendationsChanged();
    try {
        const Json items = co_await provider().getSearchRecommendations();
        recommendations_ = mediaCards(items, provider().addresses());
    } catch (const Failure& failure) {
        logLine(QStringLiteral("加载搜索推荐失败: ") + failure.message());
    }
    areRecommendationsLoading_ = false;
    emit recommendationsChanged();
}

void EmbySearchPage::returned() {
    if (!hasSearched_)
        loadRecommendations();
}

Task<> EmbySearchPage::search(QString text) {
    const QString wanted = text.trimmed();
    problem_.clear();
    if (wanted.isEmpty()) {
        // Cancelled before the lists are cleared, so that a search under way does not fill them
        // again.
        latest_.cancel();
        isSearching_ = hasSearched_ = false;
        films_.clear();
        groupedResults_.clear();
        emit changed();
        co_return;
    }
    recent_.add(wanted);
    isSearching_ = hasSearched_ = true;
    emit changed();
    const Task<Json> asking = provider().ask([wanted](EmbyApi& api) { return api.searchItems(wanted); });
    try {
        const Json items = co_await latest_(asking);
        showResults(items);
    } catch (const Failure& failure) {
        problem_ = QStringLiteral("搜索失败: ") + failure.message();
        // Earlier results stay after a failure, so the problem is also shown as a notice over
        // them.
        if (hasResults())
            app<Notices>().showSnackBar(problem_);
    }
    isSearching_ = false;
    emit changed();
}

void EmbySearchPage::showResults(const Json& items) {
    films_.clear();
    // QHash keeps no order, so the ids are listed as they first appear. Episodes of A, B, A give A
    // with two cards, then B with one.
    QStringList order;
    QHash<QString, QVariantMap> series;
    for (const Json& item : items) {
        const QString id = textAt(item, "SeriesId");
        if (id.isEmpty()) {
            films_.append(QVariant::fromValue(mediaCard(item, provider().addresses())));
            continue;
        }
        // Its series stands above it.
        MediaCard card = mediaCard(item, provider().addresses(), CoverShape::wide);
        card.title = seasonAndEpisode(item);
        card.subtitle = textAt(item, "Name");
        // A name that only repeats the episode's label would say nothing new.
        if (card.subtitle == episodeLabel(item, 0))
            card.subtitle.clear();
        if (!series.contains(id)) {
            order.append(id);
            series.insert(id, {{"title", textAt(item, "SeriesName", QStringLiteral("剧集"))}});
        }
        QVariantMap& group = series[id];
        // For the first episode "cards" is missing and toList() yields an empty list to append to.
        group["cards"] = group["cards"].toList() << QVariant::fromValue(card);
    }
    groupedResults_.clear();
    for (const QString& id : order)
        groupedResults_.append(series[id]);
}
