#include "app/player/core/recovering_player_core.h"

#include "platform/text/log.h"
#include "platform/text/url_text.h"

RecoveringPlayerCore::RecoveringPlayerCore(Clock& clock, const QString& name)
    : name_(name)
    , watchdog_(clock, name) {}

Task<> RecoveringPlayerCore::open(QString url, bool autoPlay, Headers headers,
                                  std::optional<milliseconds> startPosition, QString audioUrl) {
    watchdog_.abandonRecovery();
    media_ = {url, headers, audioUrl};
    return openRemembered(autoPlay, startPosition);
}

Task<> RecoveringPlayerCore::openRemembered(bool autoPlay, std::optional<milliseconds> startPosition) {
    if (disposed_)
        throw Cancelled();
    parkedAt_.reset();
    watchdog_.noteMedia(media_.url, startPosition);
    co_await load(media_, autoPlay, startPosition);
}

Task<bool> RecoveringPlayerCore::reopenAt(milliseconds position) {
    if (disposed_ || media_.url.isEmpty())
        co_return false;
    watchdog_.abandonRecovery();
    logLine(QStringLiteral("%1 重新打开当前媒体以恢复播放: %2 @ %3")
                .arg(name_, redactAddress(media_.url), durationText(position)));
    co_await openRemembered(true, position);
    co_return true;
}

Task<> RecoveringPlayerCore::play() {
    if (parkedAt_)
        co_await reopenAt(*parkedAt_);
    else
        co_await playLoaded();
}

Task<> RecoveringPlayerCore::pause() { return pauseLoaded(); }

Task<> RecoveringPlayerCore::seek(milliseconds position) {
    if (parkedAt_) {
        parkedAt_ = position;
        setPosition(position);
    } else {
        co_await seekLoaded(position);
    }
}

Task<> RecoveringPlayerCore::stop() {
    watchdog_.abandonRecovery();
    parkedAt_.reset();
    return stopLoaded();
}

Task<> RecoveringPlayerCore::dispose() {
    if (std::exchange(disposed_, true))
        co_return;
    watchdog_.abandonRecovery();
    release();
    logLine(name_ + " 播放器核心销毁完成");
}

void RecoveringPlayerCore::reportPosition(milliseconds position) {
    if (isRecovering() || parkedAt_)
        return;
    if (!state_.completed)
        watchdog_.notePosition(position);
    setPosition(position);
}

void RecoveringPlayerCore::reportCompleted(bool completed) {
    if (!completed) {
        setCompleted(false);
        return;
    }
    switch (watchdog_.judgeStop(state_.duration)) {
    case StopVerdict::normal:
    case StopVerdict::acceptedEnd:
        setCompleted(true);
        break;
    case StopVerdict::ignore:
        break;
    case StopVerdict::unexpectedStop:
        state_.position = watchdog_.lastPosition();
        watchdog_.recover([this](milliseconds position) { return openRemembered(true, position); },
                          [this](milliseconds position) { return parkAt(position); });
        setBuffering(true);
        break;
    }
}

Task<> RecoveringPlayerCore::parkAt(milliseconds position) {
    parkedAt_ = position;
    setPosition(position);
    co_await pauseLoaded();
    setPlaying(false);
    setBuffering(false);
}

void RecoveringPlayerCore::setPlaying(bool playing) {
    state_.playing = playing;
    emit playingStream(playing);
}

void RecoveringPlayerCore::setBuffering(bool buffering) {
    state_.buffering = buffering;
    emit bufferingStream(buffering);
}

void RecoveringPlayerCore::setPosition(milliseconds position) {
    state_.position = position;
    emit positionStream(position);
}

void RecoveringPlayerCore::setCompleted(bool completed) {
    state_.completed = completed;
    emit completedStream(completed);
}
