/*
 * Lists the episodes of one season, plays one of them, or opens a room for several. Each episode
 * is kept as a map made by episodeOf, and playEpisode, chooseEpisodes and createRoom read those
 * maps from episodes_ by position. playEpisode also notes the current episode, which createRoom
 * passes on.
 */
#include "app/sources/media_server/pages/emby_series_page.h"

#include "app/core/notices.h"
#include "app/sources/media_server/pages/media_rooms.h"

void EmbySeriesPage::opened() {
    // Connected before the first refresh, so a change in what was watched reloads the list and its
    // progress values.
    connect(&provider(), &EmbyProvider::watchedChanged, &episodes_, &PagedListModel::refresh);
    episodes_.refresh();
}

Task<EmbySeriesPage::Episodes::Page> EmbySeriesPage::loadEpisodes() {
    const Task<Json> asking = provider().ask(
        [series = seriesId_, season = seasonId_](EmbyApi& api) { return api.getEpisodes(series, season); });
    Json records;
    try {
        records = co_await asking;
    } catch (const Failure& failure) {
        // Thrown on with a prefix, so the failure reaches the caller of loadEpisodes already
        // worded for this list.
        throw Failure(QStringLiteral("加载剧集列表失败: ") + failure.message());
    }
    // The whole season comes in one answer, so the first page is also the last.
    Episodes::Page loaded{.isLast = true};
    for (const Json& record : records)
        loaded.items.push_back(episodeOf(record, int(loaded.items.size())));
    co_return loaded;
}

QVariantMap EmbySeriesPage::episodeOf(const Json& record, int position) const {
    const QString id = textAt(record, "Id");
    const QString label = episodeLabel(record, position);
    const QString name = textAt(record, "Name");
    // Rounded to whole seconds before splitting: 1475 seconds become "24m 35s". A missing or tiny
    // run time gives 0 and an empty text.
    const qint64 seconds = std::llround(double(intAt(record, "RunTimeTicks")) / (1000 * ticksPerMillisecond));
    return {
        {"id", id},
        {"label", label},
        {"name", name == label ? QString() : name},
        {"picture", provider().addresses().poster(id)},
        {"runTime", seconds > 0 ? QStringLiteral("%1m %2s").arg(seconds / 60).arg(seconds % 60) : QString()},
        {"progress", numberAt(objectAt(record, "UserData"), "PlayedPercentage") / 100},
        {"record", jsonToVariant(record)}};
}

QString EmbySeriesPage::backdrop() const {
    return seriesItem_.isEmpty() ? QString() : provider().addresses().backdrop(seriesId_);
}

void EmbySeriesPage::playEpisode(int index) {
    const QVariantMap episode = episodes_.at(index);
    currentEpisodeId_ = episode["id"].toString();
    emit changed();
    const QVariantMap arguments{{"itemId", currentEpisodeId_}, {"item", episode["record"]}};
    app<Navigator>().show(QStringLiteral("EmbyPlayerPage"), arguments);
}

// Returns positions in episodes_, and an empty list when the person backs out. Up to 10 episodes
// are all taken without asking. With 12, a dialog opens: "all" gives 0 to 11, "first" gives 0 to
// 9, and "some" opens a second dialog to pick from.
Task<QList<int>> EmbySeriesPage::chooseEpisodes() {
    constexpr int mostAdvised = 10;
    const int count = episodes_.count();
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
    // Any other answer, such as none from a closed dialog, means no room.
    if (way != QStringLiteral("some"))
        co_return chosen;
    QVariantList episodes;
    for (const int index : all)
        episodes.append(episodes_.at(index));
    const QVariantMap episodesArgument{{"episodes", episodes}};
    const QVariant picked =
        co_await app<Navigator>().open(QStringLiteral("SeasonEpisodesDialog"), episodesArgument);
    for (const QVariant& index : picked.toList())
        chosen.append(index.toInt());
    co_return chosen;
}

Task<> EmbySeriesPage::createRoom() {
    if (episodes_.count() == 0)
        co_return app<Notices>().showSnackBar(QStringLiteral("当前季没有剧集，无法创建房间"));
    MediaForRoom media{.name = title_, .posterId = seriesId_, .currentId = currentEpisodeId_};
    media.waitingText = QStringLiteral("正在收集视频信息，请稍候...");
    // Copied before the dialogs open, because a refresh may change episodes_ while the person
    // decides.
    for (int index = 0; index < episodes_.count(); ++index) {
        const QVariantMap episode = episodes_.at(index);
        media.allEpisodes.push_back({episode["id"].toString(), episode["label"].toString()});
    }
    const QList<int> chosen = co_await chooseEpisodes();
    if (chosen.isEmpty())
        co_return;
    // The positions are looked up in the copy, so each must be below the number of episodes copied
    // above.
    for (const int index : chosen)
        media.episodes.push_back(media.allEpisodes[size_t(index)]);
    createMediaRoom(context(), std::move(media));
}
