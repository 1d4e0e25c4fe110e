#include "app/room/session/room_source_refresher.h"

#include "app/room/record/room_playlist.h"
#include "platform/async/in_parallel.h"
#include "platform/text/log.h"

RoomSourceRefresher::RoomSourceRefresher(Clock& clock, RoomState& state, RoomPlayer& player,
                                         RoomQualityController& quality, const VideoSources& sources,
                                         Service service)
    : clock_(clock)
    , state_(state)
    , player_(player)
    , quality_(quality)
    , sources_(sources)
    , service_(std::move(service))
    , retryInPlace_(clock,
                    [this] { player_.rebuildPlayer({.reason = QStringLiteral("bilibili_soft_retry")}); }) {
    connect(&player_, &RoomPlayer::failed, this, &RoomSourceRefresher::onPlayerFailure);
    connect(&player_, &RoomPlayer::ready, this, &RoomSourceRefresher::forgetFailures);
}

std::optional<VideoSource::Renewal> RoomSourceRefresher::renewalOf(int episode) const {
    const Json origin{{"base_url", originOf(episode)}};
    const bool isKnown = hasBaseUrls(valueAt(state_.room, "base_url"));
    const VideoSource* source = sources_.renewableOf(isKnown ? origin : state_.room);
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

QString RoomSourceRefresher::originOf(int episode) const {
    return baseUrlForEpisode(valueAt(state_.room, "base_url"), episode);
}

void RoomSourceRefresher::forgetFailures() {
    hasRenewed_ = false;
    hasRetriedInPlace_ = false;
}

void RoomSourceRefresher::playNewAddress(const QString& reason) {
    renewedAt_ = clock_.elapsed();
    player_.rebuildPlayer({.reason = reason, .skipsDuplicate = true});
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
    forgetFailures();
    hopeless_.remove(originOf(state_.episodeIndex()));
    // All members' addresses run out together, and each may find a new one: the first is as good as the last.
    constexpr milliseconds together = 1min;
    if (renewedAt_ && clock_.elapsed() - *renewedAt_ < together) {
        logLine(QStringLiteral("收到%1刷新广播，当前地址刚刚更新过，继续播放").arg(known->name));
        return true;
    }
    logLine(QStringLiteral("收到%1刷新广播，当前集播放资源已变化，页内重建播放器").arg(known->name));
    playNewAddress(source + QStringLiteral("_broadcast"));
    return true;
}

void RoomSourceRefresher::onPlayerFailure() {
    if (quality_.usesOwnQuality()) {
        quality_.applyOwnQualityOnce();
        return;
    }
    renewedAt_.reset();
    const auto known = renewal();
    if (!known || hasRenewed_ || hopeless_.contains(originOf(state_.episodeIndex()))) {
        player_.giveUp();
        return;
    }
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
    if (known && known->isStale && !hopeless_.contains(originOf(episode)) &&
        known->isStale(state_.currentRoom(), episode, clock_.now()))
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
    const QString origin = originOf(episode);
    const Json before = currentResourceSignature();
    try {
        const Task<Json> finding = renewal.renew(state_.currentRoom(), episode, isForced);
        const Json entry = co_await finding;
        // Somebody was faster, or something else plays by now.
        if (currentResourceSignature() != before)
            co_return true;
        state_.takeEpisode(episode, entry);
        if (currentResourceSignature() == before)
            co_return false;
    } catch (const NotRenewable& error) {
        hopeless_.insert(origin);
        if (originOf(state_.episodeIndex()) == origin)
            state_.showRoomNotice(error.message(), QStringLiteral("error"), QStringLiteral("error"));
        player_.giveUp();
        co_return true;
    } catch (const Failure& error) {
        logLine(renewal.name + QStringLiteral("链接续期失败，改由服务续期: ") + error.message());
        co_return currentResourceSignature() != before;
    }
    state_.room["last_url_update"] = clock_.now().toString(Qt::ISODate);
    share(renewal.kind, {episode});
    renewOthers(renewal);
    if (player_.hasPlayer()) {
        state_.showRoomNotice(renewal.name + QStringLiteral("链接已本地解析"), QStringLiteral("refresh"));
        playNewAddress(renewal.kind + QStringLiteral("_local_refresh"));
    } else {
        renewedAt_ = clock_.elapsed();
    }
    co_return true;
}

Task<> RoomSourceRefresher::renewOthers(VideoSource::Renewal renewal) {
    constexpr size_t atOnce = 4;
    const Json room = state_.currentRoom();
    std::vector<int> stale;
    for (int episode = 0; episode < int(state_.view().episodes.size()); ++episode) {
        const auto own = renewalOf(episode);
        if (episode != state_.episodeIndex() && own && own->kind == renewal.kind &&
            !hopeless_.contains(originOf(episode)) && renewal.isStale(room, episode, clock_.now()))
            stale.push_back(episode);
    }
    const auto renewOne = [this, renewal](int episode) { return renewOther(renewal, episode); };
    const auto renewing = inParallel(atOnce, stale, renewOne);
    std::vector<int> renewed = co_await renewing;
    std::erase(renewed, -1);
    co_await share(renewal.kind, renewed);
}

Task<int> RoomSourceRefresher::renewOther(VideoSource::Renewal renewal, int episode) {
    const QString origin = originOf(episode);
    try {
        const Task<Json> finding = renewal.renew(state_.currentRoom(), episode, false);
        const Json entry = co_await finding;
        // By now it may be the one that plays, or stand elsewhere.
        if (episode == state_.episodeIndex() || size_t(episode) >= state_.view().episodes.size() ||
            originOf(episode) != origin)
            co_return -1;
        state_.takeEpisode(episode, entry);
        co_return episode;
    } catch (const Failure& error) {
        logLine(renewal.name + QStringLiteral("第%1集续期失败: ").arg(episode + 1) + error.message());
    }
    co_return -1;
}

Task<> RoomSourceRefresher::share(QString kind, std::vector<int> episodes) {
    if (episodes.empty())
        co_return;
    RoomApi::Addresses found{.episodes = episodes};
    for (const int episode : episodes)
        found.entries.push_back(state_.view().episodes[size_t(episode)]);
    try {
        const Task<> sharing = service_.share(kind, found);
        co_await sharing;
    } catch (const Failure& error) {
        logLine(QStringLiteral("URL回写服务器失败: ") + error.message());
    }
}

Task<> RoomSourceRefresher::renewByService(VideoSource::Renewal renewal, bool isForced) {
    const int episode = state_.episodeIndex();
    const Json origins = valueAt(state_.room, "base_url");
    try {
        const Task<RoomApi::Renewal> asking = service_.renew(renewal.kind, episode, isForced);
        const RoomApi::Renewal renewed = co_await asking;
        // A list that has changed meanwhile is newer than this answer.
        if (valueAt(state_.room, "base_url") != origins)
            co_return;
        const Json before = currentResourceSignature();
        state_.takeVideo(renewed.room);
        if (!renewed.isRefreshed)
            co_return;
        state_.showRoomNotice(renewal.name + QStringLiteral("播放链接已自动续期"), QStringLiteral("refresh"),
                              QStringLiteral("success"));
        // The room may have told of the same address before.
        if (currentResourceSignature() != before || (isForced && !renewedAt_))
            playNewAddress(renewal.kind + QStringLiteral("_refresh"));
    } catch (const Failure& error) {
        forgetFailures();
        player_.giveUp();
        logLine(renewal.name + QStringLiteral("房间链接续期失败: ") + error.message());
    }
}
