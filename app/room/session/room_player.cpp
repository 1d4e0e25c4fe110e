#include "app/room/session/room_player.h"

#include "app/room/record/room_playlist.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

RoomPlayer::RoomPlayer(Clock& clock, RoomState& state, SnapshotRequestTracker& tracker,
                       RoomQualityController& quality)
    : state_(state)
    , tracker_(tracker)
    , quality_(quality)
    , clock_(clock)
    , gate_(
          clock, [this](milliseconds position) { emit positionReached(position); },
          [this](bool playing) { emit playingChanged(playing); })
    , watch_(clock, [this] { watchBuffering(); }) {}

void RoomPlayer::initPlayerForEpisode(Wish wish) {
    if (isReleased_)
        return;
    if (wish.isForced)
        ++rebuilds_;
    const int episode = state_.episodeIndex();
    quality_.setSource(episode, state_.isSourcePending
                                    ? QString()
                                    : quarkBaseUrlForEpisode(valueAt(state_.room, "base_url"), episode));
    PlayerDescription player = describePlayer(state_, quality_.resolvedSource());
    const RoomPlaybackState& view = state_.view();
    player.start = wish.start
                       ? wish.start
                       : startOfEpisode(state_.isOwner(), episode, {view.savedEpisode, view.savedPosition});
    const QString signature = player.signature(rebuilds_);
    if (std::exchange(signature_, signature) == signature)
        return;
    const QString key = player.key(rebuilds_);
    PlayerDescription moved = std::exchange(described_, player);
    moved.episode = episode;
    const bool isOnlyMoved = wish.isSameFilm && hasPlayer() && moved.key(rebuilds_) == key;
    if (std::exchange(key_, key) == key || isOnlyMoved) {
        takeList(player);
        return;
    }
    logLine(QStringLiteral("初始化播放器: 第%1集, URL: %2").arg(episode + 1).arg(redactAddress(player.url)));
    startPlayer(player, wish);
}

void RoomPlayer::takeList(const PlayerDescription& player) {
    const QString index = QStringLiteral("initialEpisodeIndex");
    const QString startIndex = QStringLiteral("startPositionEpisodeIndex");
    if (parameters_[startIndex] == parameters_[index])
        parameters_[startIndex] = player.episode;
    if (trackedEpisode_ == parameters_[index].toInt())
        trackedEpisode_ = player.episode;
    parameters_[index] = player.episode;
    parameters_[QStringLiteral("playlist")] = player.playlist;
    emit parametersChanged();
}

bool RoomPlayer::canPlayerGoOnWith(const PlayerDescription& player, const Wish& wish) const {
    // Not every player takes its sound from a second address.
    const bool hasMoreSources =
        !player.audioUrl.isEmpty() && parameters_[QStringLiteral("audioUrl")].toString().isEmpty();
    return player_ && handle_ && !wish.isForced && !hasMoreSources &&
           player.url != parameters_[QStringLiteral("videoUrl")].toString();
}

void RoomPlayer::startPlayer(const PlayerDescription& player, const Wish& wish) {
    const bool goesOn = canPlayerGoOnWith(player, wish);
    if (player_)
        player_->disconnect(this);
    pendingPlayCommand_.reset();
    state_.player.ready = false;
    hasFailed_ = false;
    watch_.stop();

    const milliseconds start = player.start.value_or(0ms);
    savedStart_ = wish.start ? std::nullopt : player.start;
    const bool goesOnTracking = wish.keepsTracking ||
                                (quality_.isOwnQualityChosen() && quality_.hasSource()) ||
                                (tracker_.isActive() && trackedEpisode_ == player.episode);
    const int generation = gate_.startGeneration(wish.playing, start);
    if (goesOnTracking) {
        trackedEpisode_ = player.episode;
        tracker_.start(generation, {start, wish.playing, state_.player.speed});
    } else {
        tracker_.stop();
    }
    parameters_ = player.parameters();
    parameters_[QStringLiteral("autoPlay")] = wish.playing;
    if (goesOn) {
        emit parametersChanged();
        // The player takes them over in the next event; what it says before is about the film before.
        const auto listen = [this, generation] {
            if (gate_.isCurrent(generation) && player_)
                listenToPlayer();
        };
        QMetaObject::invokeMethod(this, listen, Qt::QueuedConnection);
    } else {
        // The player that is there must not take these over; the next one reads them.
        player_ = nullptr;
        handle_ = nullptr;
        ++instance_;
        emit instanceChanged();
    }
    emit keyChanged();
}

void RoomPlayer::rebuildPlayer(Rebuild rebuild) {
    if (rebuild.reason.startsWith(QStringLiteral("quark_refresh")) && quality_.isOwnQualityChosen()) {
        quality_.applySelectedQuality(true);
        return;
    }
    const Json episode = state_.episode();
    const Json resource{state_.episodeIndex(),           valueAt(episode, "url"),
                        valueAt(episode, "audio_url"),   valueAt(episode, "audioUrl"),
                        valueAt(state_.room, "headers"), valueAt(state_.room, "subtitles")};
    if (rebuild.skipsDuplicate) {
        const milliseconds now = clock_.elapsed();
        if (lastRebuildAt_ && now - *lastRebuildAt_ < 2s && resource == lastRebuild_) {
            logLine(QStringLiteral("跳过重复播放器刷新: reason=") + rebuild.reason);
            return;
        }
        lastRebuild_ = resource;
        lastRebuildAt_ = now;
    }
    Wish wish{.isForced = rebuild.isForced, .keepsTracking = rebuild.keepsTracking};
    if (hasPlayer()) {
        const bool isTracked = tracker_.isActive() && trackedEpisode_ == state_.episodeIndex();
        const milliseconds position = gate_.lastPosition();
        wish.start = isTracked ? tracker_.restorePositionFor(position) : position;
        wish.playing = isTracked ? tracker_.restore().playing : isPlaying();
    }
    wish.start = rebuild.position ? rebuild.position : wish.start;
    wish.playing = rebuild.playing.value_or(wish.playing);
    logLine(QStringLiteral("房间内重建播放器: reason=%1 position=%2ms playing=%3")
                .arg(rebuild.reason)
                .arg(wish.start.value_or(0ms).count())
                .arg(wish.playing));
    initPlayerForEpisode(wish);
}

void RoomPlayer::adopt(PlayerParameters* player, RoomPlayerHandle* handle) {
    player_ = player;
    handle_ = handle;
    listenToPlayer();
}

void RoomPlayer::listenToPlayer() {
    PlayerParameters* player = player_;
    const int generation = gate_.generation();
    const auto at = [](double position) { return milliseconds(qint64(position)); };
    connect(player, &PlayerParameters::initialized, this, &RoomPlayer::onPlayerReady);
    connect(player, &PlayerParameters::positionChanged, this,
            [this, generation, at](double position) { gate_.onPosition(generation, at(position)); });
    connect(player, &PlayerParameters::playingChanged, this,
            [this, generation](bool playing) { onPlaying(generation, playing); });
    connect(player, &PlayerParameters::playPause, this, &RoomPlayer::playPause);
    connect(player, &PlayerParameters::seekStart, this, &RoomPlayer::seekStarted);
    connect(player, &PlayerParameters::seekChosen, this,
            [this, at](double position) { emit seekChosen(at(position)); });
    connect(player, &PlayerParameters::seekSettled, this, [this, at](double position) {
        const milliseconds target = at(position);
        const milliseconds now = handle_ && !handle_->isSeeking() ? handle_->position() : target;
        gate_.onLocalSeek(now);
        emit seekSettled(target, now);
    });
    connect(player, &PlayerParameters::speedChanged, this, &RoomPlayer::speedChanged);
    connect(player, &PlayerParameters::episodeSwitchRequested, this, &RoomPlayer::episodeWanted);
    connect(player, &PlayerParameters::message, this,
            [](const QString& text) { logLine(QStringLiteral("播放器事件: ") + redactAddress(text)); });
    connect(player, &PlayerParameters::failed, this, [this] {
        hasFailed_ = true;
        emit failed();
    });
    connect(player, &PlayerParameters::playbackEnded, this, &RoomPlayer::onEnded);
}

void RoomPlayer::onPlaying(int generation, bool playing) {
    hasFailed_ = hasFailed_ && !playing;
    if (!hasFailed_)
        gate_.onPlaying(generation, playing);
}

void RoomPlayer::giveUp() {
    if (std::exchange(hasFailed_, false))
        gate_.onPlaying(gate_.generation(), false);
}

void RoomPlayer::onEnded() {
    // Who comes back after the end of a film wants to see more than its last picture.
    const auto start = std::exchange(savedStart_, std::nullopt);
    if (start && state_.canSteer() && gate_.lastPosition() - *start < 3s)
        handle_->play();
}

void RoomPlayer::onPlayerReady() {
    if (!handle_)
        return;
    state_.player.ready = true;
    state_.player.playing = handle_->isPlaying();
    // A new player begins at its own speed, whatever the room agreed on before.
    handle_->setSpeed(state_.player.speed);
    gate_.onReady(gate_.generation(), handle_->isPlaying(), handle_->position());
    if (const auto command = std::exchange(pendingPlayCommand_, std::nullopt)) {
        logLine(QStringLiteral("播放器就绪，补发暂存的播放指令: play=%1").arg(*command));
        applyRemotePlaying(*command);
    }
    wasBuffering_ = false;
    watch_.every(500ms);
    emit ready();
}

void RoomPlayer::watchBuffering() {
    if (!handle_)
        return;
    if (std::exchange(wasBuffering_, handle_->isBuffering()) && !wasBuffering_)
        emit bufferingEnded();
    emit ticked();
}

void RoomPlayer::applyRemotePlaying(bool playing) {
    if (!isReady()) {
        logLine(QStringLiteral("播放器未就绪，暂存播放指令: play=%1").arg(playing));
        pendingPlayCommand_ = playing;
        return;
    }
    pendingPlayCommand_.reset();
    if (hasFailed_ && !playing)
        giveUp();
    if (playing)
        handle_->play();
    else
        handle_->pause();
}

Task<> RoomPlayer::release() {
    isReleased_ = true;
    watch_.stop();
    if (player_)
        player_->disconnect(this);
    state_.player.ready = false;
    return handle_ ? handle_->releaseCore() : readyTask();
}
