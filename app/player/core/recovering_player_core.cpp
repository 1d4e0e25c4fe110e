/*
 * Keeps one media playing through lost connections, on top of a concrete player that subclasses
 * supply. The player's reports come in through the report methods, are weighed against the last
 * seek and the stage, and go out as state and signals. While `stage_` is running the player's word
 * counts; otherwise `wish_` says what is shown and what the next opening begins with. Films are
 * recovered through the watchdog, broadcasts by a loop of their own. Each recovery raises
 * `recovery_`, so a suspended run that finds another number there knows that it has been
 * overtaken.
 */
#include "app/player/core/recovering_player_core.h"

#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

// Limits two things: how long a broken broadcast is reopened, and how long one may buffer without
// a break.
constexpr milliseconds livePatience = 1min;

} // namespace

RecoveringPlayerCore::RecoveringPlayerCore(Clock& clock, const QString& name)
    : clock_(clock)
    , name_(name)
    , watchdog_(clock, name)
    , liveLimit_(clock, [this] { endLive(); }) {}

Task<> RecoveringPlayerCore::open(MediaSource source) {
    // Must come first: it raises `recovery_`, so a reconnecting loop of the old media ends at its
    // next check.
    leaveRecovery();
    // Another try at a broadcast that is over must not show what is left of it as a film.
    state_.isLive = source.isBroadcast || (state_.isLive && source.url == source_.url);
    source_ = source;
    // Forgotten before openSource(), which would otherwise add the old media's file to the new
    // one.
    subtitle_.reset();
    hasPlayed_ = hasPlayedHere_ = false;
    lostAt_.reset();
    return openSource();
}

// Shared by every way of opening. What belongs to a single opening is reset before load(), because
// the player may already report while that runs.
Task<> RecoveringPlayerCore::openSource() {
    if (disposed_)
        throw Cancelled();
    sought_ = source_.start.value_or(0ms);
    hasArrived_ = true;
    pausedAt_.reset();
    watchdog_.noteMedia(source_.url, source_.start);
    runsFrom_ = source_.start.value_or(0ms);
    // Cleared before load() and read after it: reportLive() sets it when a known broadcast turns
    // out to have ended.
    isLiveOver_ = false;
    co_await load(source_);
    if (isLiveOver_)
        co_return endLive();
    joinedAt_ = clock_.elapsed();
    if (!subtitle_)
        co_return;
    // A copy, since `subtitle_` may be replaced or cleared during the wait.
    const Subtitle subtitle = *subtitle_;
    try {
        co_await showSubtitle(subtitle.file, subtitle.title, subtitle.language);
    } catch (const Cancelled&) {
        // The person has chosen others meanwhile, and the media is open all the same.
    } catch (const Failure& error) {
        logLine(QStringLiteral("%1 恢复字幕失败: %2").arg(name_, error.message()));
    }
}

// Drops the remembered file first, so that a later reopening does not bring it back over the
// chosen track.
Task<> RecoveringPlayerCore::selectSubtitleTrack(QString id) {
    subtitle_.reset();
    return showTrackOfMedia(id);
}

Task<> RecoveringPlayerCore::addSubtitle(QString file, QString title, QString language) {
    // Other media may be opened during the wait; the file is remembered only if the address is
    // still the same.
    const QString media = source_.url;
    co_await showSubtitle(file, title, language);
    if (media == source_.url)
        subtitle_ = {file, title, language};
}

// Gives false when disposed or when nothing was opened yet. A failed opening is thrown on to the
// caller, after parking at `position` unless something newer has taken over.
Task<bool> RecoveringPlayerCore::reopenAt(milliseconds position) {
    if (disposed_ || source_.url.isEmpty())
        co_return false;
    leaveRecovery();
    logLine(QStringLiteral("%1 重新打开当前媒体以恢复播放: %2 @ %3")
                .arg(name_, redactAddress(source_.url), durationText(position)));
    source_.start = state_.isLive ? std::nullopt : std::optional(position);
    source_.autoPlay = true;
    lostAt_.reset();
    // Read after leaveRecovery() has raised it, so a difference later on means that another action
    // came in between.
    const int run = recovery_;
    try {
        co_await openSource();
    } catch (const Failure&) {
        // The next try begins there again.
        if (run == recovery_) {
            stage_ = Stage::parked;
            wish_ = {false, position};
            publish();
        }
        throw;
    }
    co_return true;
}

Task<> RecoveringPlayerCore::play() {
    switch (stage_) {
    // A broadcast paused for 4 s goes on where it stood, one paused for 12 s is opened anew. A
    // completed film that cannot seek to 0 is read anew from there.
    case Stage::running:
        // Who comes back to a live stream wants to see what the others see.
        if (const auto since = std::exchange(pausedAt_, std::nullopt);
            state_.isLive && since && clock_.elapsed() - *since > 10s)
            co_await reopenAt(0ms);
        else if (state_.completed && !co_await canSeekTo(0ms))
            co_await readAnewFrom(0ms, true);
        else
            co_await playLoaded();
        break;
    // Only the wish changes; reopenAsWished() compares it with what it asked for once the media is
    // open.
    case Stage::recovering:
        wish_.playing = true;
        publish();
        break;
    case Stage::parked:
        co_await reopenAt(wish_.position);
        break;
    }
}

Task<> RecoveringPlayerCore::pause() {
    wish_.playing = false;
    // Keeps the first pause: paused at 20 s and again at 28 s, a broadcast resumed at 31 s has
    // been away for 11 s and is reopened.
    pausedAt_ = pausedAt_.value_or(clock_.elapsed());
    publish();
    return stage_ == Stage::running ? pauseLoaded() : readyTask();
}

Task<> RecoveringPlayerCore::seek(milliseconds position) {
    if (state_.isLive)
        co_return;
    if (stage_ == Stage::running) {
        // Numbers the seeks, so that an older one still waiting for canSeekTo() gives way to the
        // newest.
        const int mine = ++seeks_;
        sought_ = position;
        // Until the seek is through, reports from the old place must not clear `sought_`.
        hasArrived_ = hasPlayedHere_ = false;
        runsFrom_ = position;
        const bool isWithinReach = co_await canSeekTo(position);
        if (mine != seeks_)
            co_return;
        if (isWithinReach)
            co_await seekLoaded(position);
        else
            co_await readAnewFrom(position, state_.playing);
        // Only the newest seek may declare arrival, and an arrival already noted by openSource()
        // is kept.
        hasArrived_ = hasArrived_ || mine == seeks_;
        co_return;
    }
    wish_.position = position;
    setPosition(position);
    // Taken before the wait, because the end of a recovery puts a fresh Completer in its place.
    // Going on and parking both complete it.
    const Task<> recovered = recovered_.task();
    if (stage_ == Stage::recovering)
        co_await recovered;
}

Task<> RecoveringPlayerCore::stop() {
    leaveRecovery();
    // Set after leaveRecovery(), which puts the stage back to running. The kept position is where
    // play() reopens.
    stage_ = Stage::parked;
    wish_ = {false, state_.position};
    publish();
    return stopLoaded();
}

// Opens parked media again without playing it. If that fails it is parked once more, unless play()
// was called meanwhile: then recover() goes on trying.
Task<> RecoveringPlayerCore::showAgain() {
    if (disposed_ || stage_ != Stage::parked)
        co_return;
    const int run = beginRecovery({false, wish_.position});
    try {
        co_await reopenAsWished();
        finishRecovery(run);
    } catch (const Failure&) {
        // Who wants to play it hears why it does not.
        if (run == recovery_ && !wish_.playing)
            stage_ = Stage::parked;
        else if (run == recovery_)
            recover();
        publish();
    }
}

Task<> RecoveringPlayerCore::dispose() {
    if (std::exchange(disposed_, true))
        co_return;
    // Overtakes suspended runs before the player is released; openSource() throws Cancelled from
    // now on.
    leaveRecovery();
    release();
    logLine(name_ + " 播放器核心销毁完成");
}

milliseconds RecoveringPlayerCore::positionNow() const {
    if (!state_.playing || state_.buffering || state_.completed)
        return state_.position;
    // A player that has fallen silent does not run on for ever.
    const milliseconds since = std::min<milliseconds>(clock_.elapsed() - reportedAt_, 1s);
    // Counts on from the last report: 10 s reported 400 ms ago at rate 1.5 gives 10.6 s. After 3 s
    // of silence only 1 s counts, which gives 11.5 s.
    const milliseconds now = state_.position + milliseconds(qRound64(double(since.count()) * state_.rate));
    return state_.duration > 0ms ? std::min(now, state_.duration) : now;
}

void RecoveringPlayerCore::reportPlaying(bool playing) {
    playerPlays_ = playing;
    publish();
}

void RecoveringPlayerCore::reportBuffering(bool buffering) {
    playerWaits_ = buffering;
    publish();
}

void RecoveringPlayerCore::reportLive(bool isLive) {
    isLiveOver_ = state_.isLive && !isLive;
    // Once live, the media stays so until the next open(); a later false only marks the broadcast
    // as over.
    state_.isLive = state_.isLive || isLive;
    if (state_.isLive)
        reportDuration(0ms);
    publish();
}

void RecoveringPlayerCore::reportDuration(milliseconds duration) {
    // That of a live stream is only what has been read of it.
    if (state_.isLive)
        duration = 0ms;
    // What is being reopened is as long as before.
    else if (duration <= 0ms && stage_ != Stage::running)
        return;
    if (std::exchange(state_.duration, duration) != duration)
        emit durationStream(duration);
}

void RecoveringPlayerCore::reportPosition(milliseconds position) {
    if (stage_ != Stage::running || isLastPicture(position))
        return;
    // The sought place itself proves nothing, as the player may merely repeat it. Sent to 90 s, a
    // report of 90 s keeps `sought_` and one of 90.2 s clears it.
    if (hasArrived_ && position != sought_)
        sought_.reset();
    if (!sought_) {
        // A media that cannot be sought runs from an earlier place.
        runsFrom_ = std::min(runsFrom_, position);
        // Running from 60 s, a report of 60.4 s is not yet playback, one of 60.6 s is.
        hasPlayedHere_ = hasPlayedHere_ || position > runsFrom_ + 500ms;
        hasPlayed_ = hasPlayed_ || hasPlayedHere_;
    }
    if (!state_.completed)
        watchdog_.notePosition(position);
    setPosition(position);
}

bool RecoveringPlayerCore::isLastPicture(milliseconds position) {
    // A film that cannot be read at the place where it was sent leaps to its last picture instead.
    const bool isFilm = state_.duration > 0ms && !isNeverEndingDuration(state_.duration);
    // Sent to 600 s, a report of 602 s passes. One of 5400 s is taken for a leap and dropped, as
    // are later ones until 5402 s is reached.
    if (!isFilm || !sought_ || position <= *sought_ + 3s) {
        leap_.reset();
        return false;
    }
    leap_ = leap_.value_or(position);
    // Unless it goes on from there.
    return position < *leap_ + 2s;
}

void RecoveringPlayerCore::reportCompleted(bool completed) {
    // Remembered because judgeEnd() does nothing during a recovery; finishRecovery() asks again.
    playerEnded_ = completed;
    if (completed)
        judgeEnd();
    else
        setCompleted(false);
}

void RecoveringPlayerCore::judgeEnd() {
    // While it is being reopened the player may end again; that is judged afterwards.
    if (stage_ != Stage::running)
        return;
    if (state_.isLive) {
        rejoinLive();
        return;
    }
    // The film never moved on from the sought place, so the watchdog must judge, and recover, from
    // there and not from where it was before.
    if (const auto sought = std::exchange(sought_, std::nullopt))
        watchdog_.notePosition(*sought);
    // Whoever begins in the last moment of a film sees its end at once.
    const bool hadMore = state_.duration <= 0ms || state_.duration > runsFrom_ + 1s;
    switch (const StopVerdict verdict = watchdog_.judgeStop(state_.duration)) {
    // For a normal end it is enough that the media played at some time; an accepted one must have
    // played since the last seek.
    case StopVerdict::acceptedEnd:
    case StopVerdict::normal:
        // An end before anything was seen or heard is none.
        if (hadMore && !(verdict == StopVerdict::normal ? hasPlayed_ : hasPlayedHere_))
            park(QStringLiteral("视频无法播放，可能已损坏或链接已失效"));
        else
            setCompleted(true);
        break;
    case StopVerdict::ignore:
        break;
    case StopVerdict::unexpectedStop:
        recover();
        break;
    }
}

// Seeks by reopening, which shows outside as buffering at the new place.
Task<> RecoveringPlayerCore::readAnewFrom(milliseconds position, bool isPlaying) {
    const int run = beginRecovery({isPlaying, position});
    try {
        co_await reopenAsWished();
    } catch (const Failure&) {
        // recover() begins at the watchdog's last position, which would still be the old place.
        watchdog_.notePosition(position);
        recover();
        co_return;
    }
    finishRecovery(run);
}

// Stage and wish are set before publish(), which reads both. The returned number is what
// finishRecovery() checks.
int RecoveringPlayerCore::beginRecovery(Wish wish) {
    wish_ = wish;
    stage_ = Stage::recovering;
    setCompleted(false);
    setPosition(wish.position);
    publish();
    return ++recovery_;
}

void RecoveringPlayerCore::finishRecovery(int run) {
    // Does nothing for an overtaken run, nor when the media was parked while it opened.
    if (run != recovery_ || stage_ != Stage::recovering)
        return;
    leaveRecovery();
    publish();
    if (playerEnded_)
        judgeEnd();
}

Task<> RecoveringPlayerCore::recover() {
    const int run = beginRecovery({state_.playing, watchdog_.lastPosition()});
    emit brokeOff();
    const Task<> recovery = watchdog_.recover([this](milliseconds) { return reopenAsWished(); },
                                              [this](milliseconds) {
                                                  // Parking changes the stage, so the finishRecovery()
                                                  // below leaves it alone.
                                                  park(QStringLiteral("播放中断，多次重试后仍无法继续"));
                                                  return readyTask();
                                              });
    co_await recovery;
    finishRecovery(run);
}

Task<> RecoveringPlayerCore::rejoinLive() {
    const int run = ++recovery_;
    const milliseconds now = clock_.elapsed();
    // A break within 5 s of joining belongs to the previous one. Lost at 100 s, joined at 110 s
    // and lost at 113 s, the minute still counts from 100 s; lost at 120 s, it begins anew.
    if (!lostAt_ || now - joinedAt_ > 5s)
        lostAt_ = now;
    wish_ = {state_.playing, 0ms};
    stage_ = Stage::recovering;
    publish();
    emit brokeOff();
    while (clock_.elapsed() - *lostAt_ < livePatience) {
        co_await clock_.wait(1s);
        if (run != recovery_)
            co_return;
        try {
            co_await reopenAsWished();
        } catch (const Failure& error) {
            logLine(QStringLiteral("%1 直播重新连接失败: %2").arg(name_, error.message()));
            continue;
        }
        finishRecovery(run);
        co_return;
    }
    endLive();
}

Task<> RecoveringPlayerCore::reopenAsWished() {
    // A copy to compare with afterwards: opened at 60 s while the person moves on to 90 s, the
    // media is then sent to 90 s.
    const Wish asked = wish_;
    // Looking for the very beginning would fail where nothing can be sought.
    source_.start = asked.position > 0ms ? std::optional(asked.position) : std::nullopt;
    source_.autoPlay = asked.playing;
    co_await openSource();
    // The person may have chosen anew while it opened.
    if (wish_.playing && !asked.playing)
        co_await playLoaded();
    if (!wish_.playing && asked.playing)
        co_await pauseLoaded();
    if (wish_.position != asked.position)
        seekLoaded(wish_.position);
}

void RecoveringPlayerCore::park(const QString& error) {
    // The stage comes first, so that reports which follow the pause are no longer published as
    // playback.
    stage_ = Stage::parked;
    wish_.position = state_.position;
    pauseLoaded();
    std::exchange(recovered_, Completer<>()).complete();
    // Whoever hears of the pause must know that nobody wanted it.
    emit failed(error);
    publish();
}

void RecoveringPlayerCore::endLive() { park(QStringLiteral("直播已结束或中断")); }

// Serves for success as well as for giving up. It releases seeks that wait for the recovery;
// callers that want another stage set it afterwards.
void RecoveringPlayerCore::leaveRecovery() {
    ++recovery_;
    watchdog_.abandonRecovery();
    stage_ = Stage::running;
    std::exchange(recovered_, Completer<>()).complete();
}

// A recovery shows the wished play state together with buffering, parked media shows neither.
void RecoveringPlayerCore::publish() {
    const bool plays = stage_ == Stage::running ? playerPlays_ : stage_ == Stage::recovering && wish_.playing;
    const bool waits = stage_ == Stage::running ? playerWaits_ : stage_ == Stage::recovering;
    // While it stood still the film did not go on.
    if (plays && !waits && (!state_.playing || state_.buffering))
        reportedAt_ = clock_.elapsed();
    // The limit runs only while a broadcast plays and waits in the running stage. It is not
    // restarted when active, so repeated reports do not prolong the minute.
    if (!state_.isLive || !plays || !waits || stage_ != Stage::running)
        liveLimit_.stop();
    else if (!liveLimit_.isActive())
        liveLimit_.once(livePatience);
    // Replaced only now, because the test for `reportedAt_` above needs the old values.
    if (std::exchange(state_.buffering, waits) != waits)
        emit bufferingStream(waits);
    if (std::exchange(state_.playing, plays) != plays)
        emit playingStream(plays);
}

void RecoveringPlayerCore::setPosition(milliseconds position) {
    state_.position = position;
    // Position and time belong together: positionNow() counts on from this pair.
    reportedAt_ = clock_.elapsed();
    emit positionStream(position);
}

void RecoveringPlayerCore::setCompleted(bool completed) {
    if (std::exchange(state_.completed, completed) != completed)
        emit completedStream(completed);
}
