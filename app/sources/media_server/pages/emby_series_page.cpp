#include "emby_series_page.h"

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
        const qint64 seconds = std::llround(double(intAt(episode, "RunTimeTicks")) / (1000 * ticksPerMillisecond));
        const QString id = textAt(episode, "Id");
        list.append(QVariantMap{
            {"id", id},
            {"label", label},
            {"name", name == label ? QString() : name},
            {"picture", provider().addresses().poster(id)},
            {"runTime", seconds > 0 ? QStringLiteral("%1m %2s").arg(seconds / 60).arg(seconds % 60) : QString()},
            {"progress", numberAt(objectAt(episode, "UserData"), "PlayedPercentage") / 100}});
    }
    return list;
}

Task<> EmbySeriesPage::play(int index) {
    const Json episode = episodes_[size_t(index)];
    currentEpisodeId_ = textAt(episode, "Id");
    emit changed();
    const QVariantMap arguments{{"itemId", currentEpisodeId_}, {"item", jsonToVariant(episode)}};
    co_await app<Navigator>().open(QStringLiteral("EmbyPlayerPage"), arguments);
    // How far each was watched.
    co_await loadEpisodes();
}
