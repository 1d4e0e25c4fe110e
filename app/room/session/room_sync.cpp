#include "app/room/session/room_sync.h"

#include "app/player/page/player_text.h"
#include "app/room/record/room_playlist.h"
#include "app/room/session/room_messages.h"
#include "platform/text/amount_text.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <cmath>

namespace {

std::optional<double> numberIn(const Json& record, const char* key) {
    const Json& value = valueAt(record, key);
    const double number = value.is_number() ? value.get<double>() : -1;
    return number >= 0 && number < 1e12 ? std::optional(number) : std::nullopt;
}

std::optional<milliseconds> positionIn(const Json& record) {
    const auto number = numberIn(record, "position");
    return number ? std::optional(milliseconds(qint64(*number))) : std::nullopt;
}

const QString success = QStringLiteral("success");

} // namespace

RoomSync::RoomSync(ApiClient& api, RoomChannel& channel, RoomState& state, SnapshotRequestTracker& tracker,
                   RoomPlayer& player, RemoteSeeks& seeks)
    : api_(api)
    , channel_(channel)
    , state_(state)
    , tracker_(tracker)
    , player_(player)
    , seeks_(seeks) {
    // A service that was started anew counts its snapshots from the beginning.
    connect(&channel_, &RoomChannel::opened, this, &RoomSync::requestStateAnew);
    connect(&player_, &RoomPlayer::ready, this, [this] {
        // A film that could not be loaded at first comes to a room that has gone on, or stands still.
        if (seeks_.hasGivenUp())
            requestStateAnew();
    });
    connect(&player_, &RoomPlayer::ticked, this, &RoomSync::requestSnapshotIfNeeded);
    connect(&player_, &RoomPlayer::ended, this, [this] {
        // Where the room goes on, this was only what is left of a broadcast.
        if (state_.isForBroadcast())
            requestState();
    });
}

void RoomSync::requestState() {
    if (!state_.canSteer())
        channel_.send({{"type", "playback"}, {"op", "get"}});
}

void RoomSync::requestStateAnew() {
    appliedSnapshotVersion_ = 0;
    requestState();
}

void RoomSync::requestSnapshotIfNeeded() {
    if (!tracker_.isActive())
        return;
    const RoomPlayerHandle* handle = player_.handle();
    const bool canRequest = player_.isReady() && handle->hasConfirmedFrame() && !handle->isBuffering() &&
                            !seeks_.isTrackedSeekInFlight();
    if (handle && tracker_.checkAnchorReached(handle->isPlaying(), handle->position(), canRequest))
        return;
    const QString id = tracker_.nextRequestId(canRequest && state_.view().isConnected());
    if (id.isEmpty())
        return;
    seeks_.clearPending();
    channel_.send({{"type", "playback"}, {"op", "get"}, {"request_id", id}});
}

void RoomSync::applyPlaybackSnapshot(const Json& message, bool isFromOtherDevice) {
    const Json& state = valueAt(message, "state");
    if (!state.is_object())
        return;
    const QString id = textAt(message, "request_id");
    const bool isOwn = tracker_.isOwnRequest(id);
    const auto version = qint64(numberIn(state, "version").value_or(0));
    // The answer to an owner's machine that joins another of his is as old as what everybody has just heard.
    if (isFromOtherDevice && textAt(message, "op") == QLatin1String("sync"))
        appliedSnapshotVersion_ = 0;
    if (!tracker_.acceptsSnapshot(appliedSnapshotVersion_, id, version)) {
        logLine(
            QStringLiteral("忽略过期播放快照: v%1 (已应用 v%2)").arg(version).arg(appliedSnapshotVersion_));
        return;
    }
    if (version != 0)
        appliedSnapshotVersion_ = version;
    hasSeenSnapshot_ = true;
    if (state_.isOwner() && !isOwn && !isFromOtherDevice) {
        // The room has heard this machine since it heard the other one.
        if (!tracker_.isActive())
            seeks_.clearPending();
        return;
    }

    Snapshot snapshot{.operation = textAt(message, "op", QStringLiteral("sync")),
                      .playing = valueAt(state, "playing") == true,
                      .reason = textAt(state, "paused_reason"),
                      .position = positionIn(state),
                      .speed = numberIn(state, "speed")};
    // While the message was on its way the film went on.
    if (snapshot.playing && snapshot.position)
        snapshot.position = positionAfter(*snapshot.position, channel_.delay(), snapshot.speed.value_or(1));
    const auto episode = numberIn(state, "episode");
    if (isOwn && episode && int(*episode) != state_.view().currentEpisode) {
        tracker_.clearRequest();
        if (!state_.isOwner())
            alignEpisodeToSnapshot(valueAt(state, "episode"), snapshot.position);
        return;
    }
    if (isOwn && snapshot.position) {
        mergeWithAnchor(snapshot);
    } else if (snapshot.operation == QLatin1String("play") || snapshot.operation == QLatin1String("pause")) {
        tracker_.changeRestore([&](PlaybackAnchor& restore) {
            restore.playing = snapshot.playing;
            restore.position = snapshot.position.value_or(restore.position);
        });
    }
    alignEpisodeToSnapshot(valueAt(state, "episode"), snapshot.position);
    applySnapshot(snapshot);
    if (isOwn)
        requestSnapshotIfNeeded();
}

void RoomSync::mergeWithAnchor(Snapshot& snapshot) {
    // The film has gone on since its player was built anew; who stays where he is must not be thrown back.
    if (player_.isReady())
        tracker_.moveRestore(player_.position());
    const AnchorMerge merged = tracker_.mergeAnchor(
        state_.sync().autoSyncEnabled, state_.isOwner(),
        {{*snapshot.position, snapshot.playing, snapshot.speed.value_or(state_.player.speed)},
         snapshot.reason});
    snapshot.position = merged.anchor.position;
    snapshot.playing = merged.anchor.playing;
    snapshot.speed = merged.anchor.speed;
    snapshot.reason = merged.reason;
}

void RoomSync::applySnapshot(const Snapshot& snapshot) {
    const bool isDriving = snapshot.operation == QLatin1String("sync") ||
                           snapshot.operation == QLatin1String("play") ||
                           snapshot.operation == QLatin1String("pause");
    if (isDriving || snapshot.operation == QLatin1String("seek"))
        logLine(QStringLiteral("🔄 应用播放快照 op=%1 playing=%2 position=%3ms reason=%4")
                    .arg(snapshot.operation)
                    .arg(snapshot.playing)
                    .arg(snapshot.position.value_or(-1ms).count())
                    .arg(snapshot.reason));
    // The speed first: a position that has to wait moves on at it.
    if (snapshot.speed)
        onSpeedSync({{"speed", *snapshot.speed}});
    // Where the owner left is no place to throw somebody back to who goes on without him, unless he asked for
    // it.
    const bool isLeftBehind = snapshot.operation == QLatin1String("sync") && !snapshot.isOwnerDriven() &&
                              !std::exchange(isSyncWanted_, false);
    if (snapshot.position && !isLeftBehind && (isDriving || state_.sync().autoSyncEnabled)) {
        const bool isJump = snapshot.operation == QLatin1String("seek");
        seeks_.queueRemotePosition({*snapshot.position, isDriving || isJump, isJump},
                                   snapshot.playing ? state_.player.speed : 0);
    }
    if (isDriving)
        applyPlayState(snapshot);
}

void RoomSync::applyPlayState(const Snapshot& snapshot) {
    const bool isNews =
        snapshot.operation != QLatin1String("sync") && !state_.isInBackground && !state_.isOwner();
    if (snapshot.playing) {
        // The owner's film runs again: this one may, too.
        if (player_.hasGivenUp() && snapshot.operation == QLatin1String("play"))
            emit player_.retryWanted();
        else
            player_.applyRemotePlaying(true);
        if (isNews)
            state_.showRoomNotice(QStringLiteral("房主恢复了播放"), QStringLiteral("play_circle"));
    } else if (snapshot.isOwnerDriven()) {
        player_.applyRemotePlaying(false);
        // Nobody pauses a film that has ended.
        const milliseconds length = player_.handle() ? player_.handle()->duration() : 0ms;
        const bool hasEnded = length > 0ms && snapshot.position && *snapshot.position > length - 2s;
        if (isNews && !hasEnded)
            state_.showRoomNotice(QStringLiteral("房主暂停了播放"), QStringLiteral("pause_circle"));
    } else {
        logLine(QStringLiteral("快照为暂停但无人驱动（reason=%1），不打断本地播放").arg(snapshot.reason));
    }
}

void RoomSync::alignEpisodeToSnapshot(const Json& episode, std::optional<milliseconds> position) {
    const RoomPlaybackState& view = state_.view();
    if (!episode.is_number() || episode.get<double>() == view.currentEpisode)
        return;
    const double index = episode.get<double>();
    if (!(index >= 0 && index < double(view.episodes.size()))) {
        logLine(QStringLiteral("快照集数越界，跳过对齐: %1 (共 %2 集)").arg(index).arg(view.episodes.size()));
        return;
    }
    logLine(QStringLiteral("快照对齐集数: 第%1集 → 第%2集").arg(view.currentEpisode + 1).arg(int(index) + 1));
    seeks_.clearPending();
    state_.update([&](RoomPlaybackState& state) { state.currentEpisode = int(index); });
    state_.player.position = 0ms;
    player_.initPlayerForEpisode({.start = position});
    state_.showRoomNotice(QStringLiteral("已同步到 ") + episodeName(view.episodes, int(index)),
                          QStringLiteral("movie"), success);
}

void RoomSync::onVideoControl(const Json& message) {
    if (hasSeenSnapshot_)
        return;
    const QString action = textAt(message, "action");
    if (action == QLatin1String("sync")) {
        const Json& state = valueAt(message, "state");
        if (const auto position = positionIn(state))
            seeks_.queueRemotePosition({*position, true});
        const QString wanted = textAt(state, "action");
        if (player_.handle() && (wanted == QLatin1String("play") || wanted == QLatin1String("pause")))
            player_.applyRemotePlaying(wanted == QLatin1String("play"));
        return;
    }
    if (state_.isOwner())
        return;
    if (player_.handle() && (action == QLatin1String("play") || action == QLatin1String("pause"))) {
        player_.applyRemotePlaying(action == QLatin1String("play"));
    } else if (action == QLatin1String("seek") || action == QLatin1String("progress")) {
        const auto position = positionIn(message);
        if (position && state_.sync().autoSyncEnabled)
            seeks_.queueRemotePosition({*position, action == QLatin1String("seek")});
    }
}

void RoomSync::onSpeedSync(const Json& message) {
    const auto speed = numberIn(message, "speed");
    if (!speed || *speed <= 0 || std::abs(*speed - state_.player.speed) < 0.01)
        return;
    const QString text = speedText(*speed);
    logLine(QStringLiteral("接收速度同步: ") + text);
    state_.player.speed = *speed;
    // For the next film.
    if (player_.isLive())
        return;
    if (player_.isReady())
        player_.handle()->setSpeed(*speed);
    if (!state_.isOwner())
        state_.showRoomNotice(QStringLiteral("播放速度已调整为 ") + text, QStringLiteral("speed"), success);
}

Task<> RoomSync::forceSyncToOwner() {
    if (state_.isOwner()) {
        state_.showRoomNotice(QStringLiteral("您是房主，无需同步进度"), QStringLiteral("info"));
        co_return;
    }
    if (player_.isLive()) {
        // Whoever opens a live stream sees what is on.
        player_.tryAgain();
        state_.showRoomNotice(QStringLiteral("已回到直播的最新画面"), QStringLiteral("live_tv"), success);
        co_return;
    }
    state_.showRoomNotice(QStringLiteral("正在同步到房主进度..."), QStringLiteral("sync"),
                          QStringLiteral("loading"));
    if (channel_.isOpen()) {
        appliedSnapshotVersion_ = 0;
        isSyncWanted_ = true;
        channel_.send({{"type", "playback"}, {"op", "get"}});
        co_return;
    }
    try {
        co_await syncOverHttp();
    } catch (const Failure& error) {
        logLine(QStringLiteral("强制同步进度失败: ") + error.message());
        state_.showRoomNotice(QStringLiteral("同步失败，请检查网络"), QStringLiteral("sync_problem"),
                              QStringLiteral("error"));
    }
}

Task<> RoomSync::syncOverHttp() {
    const HttpReply reply = co_await api_.get("/rooms/" + pathSegment(state_.code()));
    if (reply.status != 200)
        throw Failure(QStringLiteral("HTTP %1").arg(reply.status));
    const Json room = reply.json().value_or(Json());
    const milliseconds position(savedPositionOf(room));
    state_.update([&](RoomPlaybackState& view) {
        view.savedEpisode = int(intAt(room, "current_episode", view.currentEpisode));
        view.savedPosition = position;
    });
    if (position <= 0ms) {
        state_.showRoomNotice(QStringLiteral("房主暂未保存进度"), QStringLiteral("info"));
        co_return;
    }
    if (state_.view().savedEpisode != state_.view().currentEpisode) {
        alignEpisodeToSnapshot(state_.view().savedEpisode, position);
        co_return;
    }
    syncTo(position);
}

void RoomSync::syncToTypedPosition(const QString& line) {
    if (const auto seconds = secondsInLine(line))
        syncTo(*seconds * 1s);
}

void RoomSync::syncTo(milliseconds position) {
    seeks_.executeRemoteSeek({position});
    state_.showRoomNotice(QStringLiteral("已同步到 ") + minutesText(position / 1s),
                          QStringLiteral("check_circle"), success);
}
