#include "app/room/session/room_player.h"

#include "app/player/hls/film_guide.h"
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
    if (wish.isForced || wish.isAnotherTry)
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
    const bool isNewPlayerWanted = wish.isForced || wish.isAnotherTry;
    const bool goesOnAsItIs = wish.isSameFilm && !isNewPlayerWanted && isAddressGood() &&
                              player.hasSubtitlesOf(described_) &&
                              player.audioUrl.isEmpty() == described_.audioUrl.isEmpty();
    if (goesOnAsItIs) {
        takeSubtitles(player.parameters()[QStringLiteral("subtitles")]);
        player.keepAddressOf(described_);
    } else if (!quality_.usesOwnQuality()) {
        const Obstacle found = obstacle();
        player.isAddressPending = found.isAddressPending;
        player.addressProblem = found.problem;
        if (found.isAddressPending || !found.problem.isEmpty())
            player.takeAddressAway();
    }
    const QString signature = player.signature(rebuilds_);
    if (std::exchange(signature_, signature) == signature)
        return;
    const QString key = player.key(rebuilds_);
    PlayerDescription moved = std::exchange(described_, player);
    moved.episode = episode;
    const bool isOnlyMoved =
        wish.isSameFilm && hasPlayer() && !isNewPlayerWanted && moved.key(rebuilds_) == key;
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

void RoomPlayer::takeSubtitles(const QVariant& subtitles) {
    if (std::exchange(parameters_[QStringLiteral("subtitles")], subtitles) != subtitles)
        emit parametersChanged();
}

bool RoomPlayer::canPlayerGoOnWith(const PlayerDescription& player, const Wish& wish) const {
    // Not every player takes its sound from a second address.
    const bool hasMoreSources =
        !player.audioUrl.isEmpty() && parameters_[QStringLiteral("audioUrl")].toString().isEmpty();
    return player_ && handle_ && !wish.isForced && !hasMoreSources;
}

void RoomPlayer::startPlayer(const PlayerDescription& player, const Wish& wish) {
    const bool goesOn = canPlayerGoOnWith(player, wish);
    if (player_)
        player_->disconnect(this);
    pendingPlayCommand_.reset();
    state_.player.ready = false;
    hasFailed_ = false;
    isSoundMissing_ = false;
    gaveUpAt_.reset();
    openedAt_ = clock_.elapsed();
    watch_.stop();

    const milliseconds start = player.start.value_or(0ms);
    if (!wish.isSameFilm)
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
    parameters_[QStringLiteral("attempt")] = generation;
    parameters_[QStringLiteral("isBroadcast")] = !broadcast_.isEmpty() && player.filmId == broadcast_;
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
        if (handle_ && handle_->isOpen())
            tracks_ = handle_->trackNames();
        player_ = nullptr;
        handle_ = nullptr;
        ++instance_;
        emit instanceChanged();
    }
    emit keyChanged();
}

void RoomPlayer::rebuildPlayer(Rebuild rebuild) {
    Wish wish = wishToGoOn();
    wish.isForced = rebuild.isForced;
    wish.keepsTracking = rebuild.keepsTracking;
    wish.start = rebuild.position ? rebuild.position : wish.start;
    wish.playing = rebuild.playing.value_or(wish.playing);
    logLine(QStringLiteral("房间内重建播放器: reason=%1 position=%2ms playing=%3")
                .arg(rebuild.reason)
                .arg(wish.start.value_or(0ms).count())
                .arg(wish.playing));
    initPlayerForEpisode(wish);
}

RoomPlayer::Wish RoomPlayer::wishToGoOn() const {
    if (!hasPlayer())
        return {};
    const bool isTracked = tracker_.isActive() && trackedEpisode_ == state_.episodeIndex();
    const milliseconds position = isLive() ? 0ms : gate_.lastPosition();
    return {.start = isTracked ? tracker_.restorePositionFor(position) : position,
            .playing = isTracked ? tracker_.restore().playing : isToPlay()};
}

void RoomPlayer::openAddress(const QString& reason) {
    if (!hasPlayer())
        return;
    logLine(QStringLiteral("播放地址有变化: reason=") + reason);
    Wish wish = wishToGoOn();
    wish.isSameFilm = true;
    initPlayerForEpisode(wish);
}

void RoomPlayer::tryAgain() {
    Wish wish = wishToGoOn();
    wish.isSameFilm = wish.isAnotherTry = wish.playing = true;
    initPlayerForEpisode(wish);
}

bool RoomPlayer::hasNewerAddress() const {
    const PlayerDescription now = describePlayer(state_, quality_.resolvedSource());
    return !now.url.isEmpty() && now.url != described_.url;
}

milliseconds RoomPlayer::position() const {
    if (isLive())
        return 0ms;
    return isReady() ? handle_->position() : gate_.lastPosition();
}

std::optional<milliseconds> RoomPlayer::place() const {
    return hasPlayer() ? std::optional(position()) : std::nullopt;
}

bool RoomPlayer::isAddressGood() const {
    const bool isOpened = hasPlayer() && !described_.isAddressPending && described_.addressProblem.isEmpty();
    // Who has watched for a while and waits may have a slow one.
    const bool isStuck = isReady() && handle_->isBuffering() && clock_.elapsed() - openedAt_ > 10s;
    return isOpened && !hasFailed() && !isSoundMissing_ && !isStuck;
}

bool RoomPlayer::isToPlay() const {
    return gaveUpAt_ ? !state_.isOwner() || clock_.elapsed() - *gaveUpAt_ < 5min : isPlaying();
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
    connect(player, &PlayerParameters::playPause, this, [this](bool playing) {
        if (!playing)
            gaveUpAt_.reset();
        emit playPause(playing);
    });
    connect(player, &PlayerParameters::retryWanted, this, &RoomPlayer::retryWanted);
    connect(player, &PlayerParameters::decoderChanged, this, &RoomPlayer::decoderChanged);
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
        emit failed(handle_ && handle_->isRefused());
    });
    connect(player, &PlayerParameters::playbackEnded, this, &RoomPlayer::onEnded);
}

void RoomPlayer::onPlaying(int generation, bool playing) {
    hasFailed_ = hasFailed_ && !playing;
    if (playing)
        gaveUpAt_.reset();
    if (!hasFailed())
        gate_.onPlaying(generation, playing);
}

void RoomPlayer::giveUp() {
    if (!std::exchange(hasFailed_, false))
        return;
    if (isPlaying())
        gaveUpAt_ = clock_.elapsed();
    // Whether the others still see a live stream is their own matter.
    if (!isLive())
        gate_.onPlaying(gate_.generation(), false);
}

bool RoomPlayer::endBroadcastIfOver(milliseconds roomsPlace) {
    // Only a list of segments outlasts its broadcast.
    const bool isLeftOver = state_.isForBroadcast() && mayNeedGuide(described_.url) && isReady() &&
                            !isLive() && handle_->duration() > 0ms && roomsPlace > handle_->duration() + 3s;
    if (isLeftOver) {
        broadcast_ = described_.filmId;
        tryAgain();
    }
    return isLeftOver;
}

void RoomPlayer::onEnded() {
    // Who comes back after the end of a film wants to see more than its last picture.
    const auto start = std::exchange(savedStart_, std::nullopt);
    if (start && state_.canSteer() && gate_.lastPosition() - *start < 3s)
        handle_->play();
    emit ended();
}

void RoomPlayer::onPlayerReady() {
    if (!handle_)
        return;
    state_.player.ready = true;
    // A broadcast that is over opens, too. Nobody else is to pause for it.
    if (hasFailed())
        return;
    if (isLive())
        broadcast_ = described_.filmId;
    else if (savedStart_ && endBroadcastIfOver(*savedStart_))
        return;
    state_.player.playing = handle_->isPlaying();
    handle_->chooseTracks(std::exchange(tracks_, {}));
    // A new player begins at its own speed, whatever the room agreed on before.
    handle_->setSpeed(isLive() ? 1 : state_.player.speed);
    gate_.onReady(gate_.generation(), handle_->isPlaying(), handle_->position());
    // A film that was watched to its end has begun anew by itself.
    if (savedStart_ && handle_->position() + 3s < *savedStart_)
        savedStart_.reset();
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
    // A player that opens or was stopped knows of no tracks.
    const bool isHeard = handle_->isPlaying() && !handle_->isBuffering();
    const bool isMissing = isHeard ? handle_->isSoundMissing() : isSoundMissing_;
    if (!std::exchange(isSoundMissing_, isMissing) && isMissing)
        emit soundMissing();
    emit ticked();
}

void RoomPlayer::applyRemotePlaying(bool playing) {
    if (!playing)
        gaveUpAt_.reset();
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
