#include "app/room/session/owner_operations.h"

#include "app/player/page/player_text.h"
#include "app/room/session/sync_decisions.h"
#include "platform/text/amount_text.h"

OwnerOperations::OwnerOperations(Clock& clock, RoomChannel& channel, RoomState& state,
                                 SnapshotRequestTracker& tracker, RoomPlayer& player, RemoteSeeks& seeks)
    : clock_(clock)
    , channel_(channel)
    , state_(state)
    , tracker_(tracker)
    , player_(player)
    , seeks_(seeks)
    , seekPause_(clock, [this] { tellChosenSeek(); }) {
    connect(&player_, &RoomPlayer::playingChanged, this, &OwnerOperations::onPlayingChanged);
    connect(&player_, &RoomPlayer::playPause, this, &OwnerOperations::onUserPlayPause);
    connect(&player_, &RoomPlayer::positionReached, this, &OwnerOperations::onLocalPosition);
    connect(&player_, &RoomPlayer::seekStarted, this, [this] { isSeeking_ = true; });
    connect(&player_, &RoomPlayer::seekChosen, this, &OwnerOperations::onSeekChosen);
    connect(&player_, &RoomPlayer::seekSettled, this, &OwnerOperations::onLocalSeek);
    connect(&player_, &RoomPlayer::speedChanged, this, &OwnerOperations::onSpeedChanged);
    // Once it runs again, those may try whose film failed, too.
    connect(&player_, &RoomPlayer::retryWanted, this, [this] { lastSentPlaying_.reset(); });
    connect(&player_, &RoomPlayer::keyChanged, this, [this] {
        isSeeking_ = false;
        chosenSeek_.reset();
    });
}

void OwnerOperations::tellState() {
    lastSentPlaying_.reset();
    lastSentSpeed_.reset();
    takesTheLead_ = heard_ && (heard_->isPlaying != player_.isPlaying() || steeredAt_ > heard_->at);
    // A film that broke off with the line is about to go on.
    if (state_.isOwner() && player_.isReady() && !player_.hasFailed())
        sendPlayPause(player_.isPlaying());
}

bool OwnerOperations::follow(const Json& snapshot) {
    const bool isPlaying = valueAt(valueAt(snapshot, "state"), "playing") == true;
    heard_ = {isPlaying, clock_.elapsed()};
    const QString operation = textAt(snapshot, "op");
    const bool isProgress = operation == QLatin1String("progress");
    // Over a slow line, what another one did before comes after this one has steered.
    if (valueAt(snapshot, "from_other_device") != true)
        return hasFollowed_ && !isProgress && operation != QLatin1String("sync");
    // The other one may have said where its film is before it heard of this one.
    if (isProgress && steeredAt_ && clock_.elapsed() - *steeredAt_ <= 1s)
        return false;
    if (!isProgress && operation != QLatin1String("seek"))
        lastSentPlaying_ = isPlaying;
    hasFollowed_ = true;
    return true;
}

void OwnerOperations::say(const QString& line) {
    steeredAt_ = clock_.elapsed();
    channel_.send({{"type", "chat_message"}, {"message", line}, {"is_system", true}});
}

void OwnerOperations::onPlayingChanged(bool playing) {
    state_.player.playing = playing;
    if (state_.isOwner()) {
        if (playing != lastSentPlaying_)
            sendPlayPause(playing);
    } else if (playing && seeks_.hasPending()) {
        seeks_.applyPendingRemoteSeek();
    }
}

void OwnerOperations::onUserPlayPause(bool playing) {
    if (!tracker_.isActive())
        return;
    tracker_.changeRestore([&](PlaybackAnchor& restore) { restore.playing = playing; });
    seeks_.clearPending();
    if (state_.isOwner())
        sendPlayPause(playing);
}

void OwnerOperations::onLocalPosition(milliseconds position) {
    state_.player.position = position;
    const milliseconds now = clock_.elapsed();
    const bool isDue = isArrivalNews_ || !lastProgressSentAt_ || now - *lastProgressSentAt_ > 1s;
    if (state_.isOwner() && isDue && isFilmRunning() && !player_.isLive() && !tracker_.isActive()) {
        lastProgressSentAt_ = now;
        isArrivalNews_ = false;
        send("progress", positionOnArrival());
    }
    emit positionReached(position);
}

bool OwnerOperations::isFilmRunning() const {
    const RoomPlayerHandle* film = player_.isReady() ? player_.handle() : nullptr;
    return film && state_.player.playing && film->hasConfirmedFrame() && !film->isBuffering() &&
           !film->isSeeking() && !isSeeking_;
}

void OwnerOperations::onSeekChosen(milliseconds target) {
    isSeeking_ = false;
    chosenSeek_ = target;
    if (!seekPause_.isActive())
        tellChosenSeek();
}

void OwnerOperations::tellChosenSeek() {
    const auto target = std::exchange(chosenSeek_, std::nullopt);
    if (target && sendSeek(*target))
        seekPause_.once(200ms);
}

void OwnerOperations::onLocalSeek(milliseconds target, milliseconds position) {
    isSeeking_ = false;
    chosenSeek_.reset();
    tracker_.changeRestore([&](PlaybackAnchor& restore) { restore.position = position; });
    if (sendSeek(position))
        say(seekLine(target));
}

bool OwnerOperations::sendSeek(milliseconds position) {
    steeredAt_ = clock_.elapsed();
    isArrivalNews_ = state_.isOwner() && send("seek", position);
    return isArrivalNews_;
}

void OwnerOperations::onSpeedChanged(double speed) {
    const bool isNews = speed != state_.player.speed;
    if (isNews)
        steeredAt_ = clock_.elapsed();
    state_.player.speed = speed;
    tracker_.changeRestore([&](PlaybackAnchor& restore) { restore.speed = speed; });
    if (state_.isOwner() && isNews && sendSpeed())
        say(QStringLiteral("我将播放速度调整为 ") + speedText(speed));
}

bool OwnerOperations::sendSpeed() {
    const bool isSent = channel_.send({{"type", "speed_change"}, {"speed", state_.player.speed}});
    if (isSent)
        lastSentSpeed_ = state_.player.speed;
    return isSent;
}

void OwnerOperations::sendPlayPause(bool playing) {
    if (std::exchange(takesTheLead_, false))
        sendSeek(playing ? positionOnArrival() : player_.position());
    // The room may remember the speed of another evening.
    if (lastSentSpeed_ != state_.player.speed)
        sendSpeed();
    if (playing ? send("play", positionOnArrival()) : send("pause", player_.position()))
        lastSentPlaying_ = playing;
}

milliseconds OwnerOperations::positionOnArrival() const {
    return positionAfter(player_.position(), channel_.delay(), state_.player.speed);
}

bool OwnerOperations::send(const char* operation, milliseconds position) {
    hasFollowed_ = hasFollowed_ && operation == QLatin1String("progress");
    return channel_.send({{"type", "playback"}, {"op", operation}, {"position", position.count()}});
}

QString seekLine(milliseconds position) {
    return QStringLiteral("我将进度调整到了 ") + minutesText(position / 1s);
}

QString episodeLineOfOwner(int number) { return QStringLiteral("我切换到第 %1 集").arg(number); }
