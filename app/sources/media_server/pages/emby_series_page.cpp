#include "emby_series_page.h"

#include "app/core/notices.h"
#include "media_rooms.h"

Task<> EmbySeriesPage::loadEpisodes() {
    isLoading_ = episodes_.empty();
    problem_.clear();
    emit changed();
    const Task<Json> asking = provider().ask(
        [series = seriesId_, season = seasonId_](EmbyApi& api) { return api.getEpisodes(series, season); });
    try {
        episodes_ = co_await asking;
        emit episodesChanged();
    } catch (const Failure& failure) {
        problem_ = QStringLiteral("加载剧集列表失败: ") + failure.message();
    }
    isLoading_ = false;
    emit changed();
}

QString EmbySeriesPage::backdrop() const {
    return seriesItem_.isEmpty() ? QString() : provider().addresses().backdrop(seriesId_);
}

QVariantList EmbySeriesPage::episodes() const {
    QVariantList list;
    for (const Json& episode : episodes_) {
        const QString label = episodeLabel(episode, int(list.size()));
        const QString name = textAt(episode, "Name");
        const qint64 seconds =
            std::llround(double(intAt(episode, "RunTimeTicks")) / (1000 * ticksPerMillisecond));
        const QString id = textAt(episode, "Id");
        list.append(QVariantMap{
            {"id", id},
            {"label", label},
            {"name", name == label ? QString() : name},
            {"picture", provider().addresses().poster(id)},
            {"runTime",
             seconds > 0 ? QStringLiteral("%1m %2s").arg(seconds / 60).arg(seconds % 60) : QString()},
            {"progress", numberAt(objectAt(episode, "UserData"), "PlayedPercentage") / 100}});
    }
    return list;
}

void EmbySeriesPage::opened() {
    loadEpisodes();
    connect(&provider(), &EmbyProvider::watchedChanged, this, &EmbySeriesPage::reload);
}

void EmbySeriesPage::playEpisode(int index) {
    const Json episode = episodes_[size_t(index)];
    currentEpisodeId_ = textAt(episode, "Id");
    emit changed();
    const QVariantMap arguments{{"itemId", currentEpisodeId_}, {"item", jsonToVariant(episode)}};
    app<Navigator>().show(QStringLiteral("EmbyPlayerPage"), arguments);
}

Task<QList<int>> EmbySeriesPage::chooseEpisodes() {
    constexpr int mostAdvised = 10;
    const int count = int(episodes_.size());
    QList<int> all(count);
    std::iota(all.begin(), all.end(), 0);
    if (count <= mostAdvised)
        co_return all;
    const QVariantMap countArgument{{"episodeCount", count}};
    const QVariant way = co_await app<Navigator>().open(QStringLiteral("LongSeasonDialog"), countArgument);
    if (way == QStringLiteral("all"))
        co_return all;
    if (way == QStringLiteral("first"))
        co_return all.first(mostAdvised);
    QList<int> chosen;
    if (way != QStringLiteral("some"))
        co_return chosen;
    const QVariantMap episodesArgument{{"episodes", episodes()}};
    const QVariant picked =
        co_await app<Navigator>().open(QStringLiteral("SeasonEpisodesDialog"), episodesArgument);
    for (const QVariant& index : picked.toList())
        chosen.append(index.toInt());
    co_return chosen;
}

Task<> EmbySeriesPage::createRoom() {
    if (episodes_.empty())
        co_return app<Notices>().showSnackBar(QStringLiteral("当前季没有剧集，无法创建房间"));
    const QList<int> chosen = co_await chooseEpisodes();
    if (chosen.isEmpty())
        co_return;
    MediaForRoom media{.name = title_, .posterId = seriesId_, .currentId = currentEpisodeId_};
    media.waitingText = QStringLiteral("正在收集视频信息，请稍候...");
    for (const Json& episode : episodes_)
        media.allEpisodes.push_back(
            {textAt(episode, "Id"), episodeLabel(episode, int(media.allEpisodes.size()))});
    for (const int index : chosen)
        media.episodes.push_back(media.allEpisodes[size_t(index)]);
    createMediaRoom(context(), std::move(media));
}
