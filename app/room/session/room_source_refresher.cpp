#include "app/room/session/room_source_refresher.h"

#include "app/room/record/room_playlist.h"
#include "platform/text/log.h"

RoomSourceRefresher::RoomSourceRefresher(Clock& clock, RoomState& state, RoomPlayer& player,
                                         RoomQualityController& quality, const VideoSources& sources,
                                         AskService askService)
    : clock_(clock)
    , state_(state)
    , player_(player)
    , quality_(quality)
    , sources_(sources)
    , askService_(std::move(askService))
    , retryInPlace_(clock,
                    [this] { player_.rebuildPlayer({.reason = QStringLiteral("bilibili_soft_retry")}); }) {
    connect(&player_, &RoomPlayer::failed, this, &RoomSourceRefresher::onPlayerFailure);
}

std::optional<VideoSource::Renewal> RoomSourceRefresher::renewal() const {
    const VideoSource* source = sources_.renewableOf(state_.room);
    return source ? std::optional(source->renewal) : std::nullopt;
}

Json RoomSourceRefresher::currentResourceSignature() const {
    const Json episode = state_.episode();
    Json headers = Json::object();
    const auto parsed = parseHeadersJson(valueAt(state_.room, "headers"));
    for (auto header = parsed.begin(); header != parsed.end(); ++header)
        headers[header.key().toStdString()] = header.value();
    return Json::array({state_.episodeIndex(), valueAt(episode, "url"), valueAt(episode, "audio_url"),
                        valueAt(episode, "audioUrl"), headers,
                        decodeSubtitlesValue(valueAt(state_.room, "subtitles"))});
}

bool RoomSourceRefresher::onRefreshBroadcast(const Json& message) {
    const QString source = textAt(message, "source");
    const auto known = renewal();
    if (!known || source != known->kind + QStringLiteral("_refresh"))
        return false;
    const Json before = currentResourceSignature();
    state_.takeVideo(message);
    if (currentResourceSignature() == before) {
        logLine(known->name + QStringLiteral("续期广播未改变当前集播放资源，仅更新房间数据"));
        return true;
    }
    hasRenewed_ = false;
    hasRetriedInPlace_ = false;
    logLine(QStringLiteral("收到%1刷新广播，当前集播放资源已变化，页内重建播放器").arg(known->name));
    player_.rebuildPlayer({.reason = source + QStringLiteral("_broadcast"), .skipsDuplicate = true});
    return true;
}

void RoomSourceRefresher::onPlayerFailure() {
    if (quality_.usesOwnQuality()) {
        quality_.applyOwnQualityOnce();
        return;
    }
    const auto known = renewal();
    if (!known || hasRenewed_)
        return;
    // Finding an address here is a long way: the player may only have stumbled.
    if (known->renew && !std::exchange(hasRetriedInPlace_, true)) {
        logLine(QStringLiteral("播放失败，先原地重试一次播放器初始化，暂不判定为直链失效"));
        retryInPlace_.once(800ms);
        return;
    }
    hasRenewed_ = true;
    state_.showRoomNotice(known->name + QStringLiteral("直链不可用，正在强制刷新"),
                          QStringLiteral("refresh"));
    renew(*known, true);
}

Task<> RoomSourceRefresher::renewStaleEpisode() {
    const auto known = renewal();
    const int episode = state_.episodeIndex();
    if (known && known->isStale && known->isStale(state_.currentRoom(), episode, clock_.now()))
        co_await renew(*known, true);
}

Task<> RoomSourceRefresher::letServiceCheck() {
    const auto known = renewal();
    if (known && !known->renew)
        co_await renewByService(*known, false);
}

Task<> RoomSourceRefresher::renew(VideoSource::Renewal renewal, bool isForced) {
    const bool isDone = co_await renewHere(renewal, isForced);
    if (!isDone)
        co_await renewByService(renewal, isForced);
}

Task<bool> RoomSourceRefresher::renewHere(VideoSource::Renewal renewal, bool isForced) {
    if (!renewal.renew)
        co_return false;
    const int episode = state_.episodeIndex();
    const QString origin = baseUrlForEpisode(valueAt(state_.room, "base_url"), episode);
    try {
        const Task<Json> finding = renewal.renew(state_.currentRoom(), episode, isForced);
        const Json entry = co_await finding;
        // The list may be another one by now.
        if (size_t(episode) >= state_.view().episodes.size() ||
            baseUrlForEpisode(valueAt(state_.room, "base_url"), episode) != origin)
            co_return true;
        const Json before = currentResourceSignature();
        state_.takeEpisode(episode, entry);
        state_.room["last_url_update"] = clock_.now().toString(Qt::ISODate);
        if (currentResourceSignature() == before)
            co_return false;
        hasRenewed_ = false;
        hasRetriedInPlace_ = false;
        if (player_.hasPlayer())
            player_.rebuildPlayer(
                {.reason = renewal.kind + QStringLiteral("_local_refresh"), .skipsDuplicate = true});
        co_return true;
    } catch (const NotRenewable& error) {
        state_.showRoomNotice(error.message(), QStringLiteral("error"), QStringLiteral("error"));
        co_return true;
    } catch (const Failure& error) {
        logLine(renewal.name + QStringLiteral("链接续期失败，改由服务续期: ") + error.message());
    }
    co_return false;
}

Task<> RoomSourceRefresher::renewByService(VideoSource::Renewal renewal, bool isForced) {
    const int episode = state_.episodeIndex();
    const Json origins = valueAt(state_.room, "base_url");
    try {
        const Task<RoomApi::Renewal> asking = askService_(renewal.kind, episode, isForced);
        const RoomApi::Renewal renewed = co_await asking;
        // A list that has changed meanwhile is newer than this answer.
        if (valueAt(state_.room, "base_url") != origins)
            co_return;
        const Json before = currentResourceSignature();
        state_.takeVideo(renewed.room);
        if (!renewed.isRefreshed)
            co_return;
        hasRenewed_ = hasRenewed_ && !isForced;
        state_.showRoomNotice(renewal.name + QStringLiteral("播放链接已自动续期"), QStringLiteral("refresh"),
                              QStringLiteral("success"));
        if (isForced || currentResourceSignature() != before)
            player_.rebuildPlayer(
                {.reason = renewal.kind + QStringLiteral("_refresh"), .skipsDuplicate = true});
    } catch (const Failure& error) {
        logLine(renewal.name + QStringLiteral("房间链接续期失败: ") + error.message());
    }
}
