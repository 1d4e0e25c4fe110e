#include "app/player/core/video_player_core.h"

VideoPlayerCore::VideoPlayerCore(Clock& clock, const QString& name)
    : RecoveringPlayerCore(clock, name)
    , controller_(std::make_unique<VideoController>(clock)) {
    connect(controller_.get(), &VideoController::changed, this, &VideoPlayerCore::onControllerUpdate);
    connect(controller_.get(), &VideoController::audioStreamsChanged, this, &VideoPlayerCore::tracksChanged);
}

VideoPlayerCore::~VideoPlayerCore() = default;

Task<> VideoPlayerCore::load(Media media, bool autoPlay, std::optional<milliseconds> startPosition) {
    ended_ = false;
    co_await controller_->initialize(media.url, media.headers, startPosition);
    if (autoPlay)
        co_await controller_->play();
}

void VideoPlayerCore::release() { controller_.reset(); }

Task<> VideoPlayerCore::playLoaded() {
    if (controller_)
        co_await controller_->play();
}

Task<> VideoPlayerCore::pauseLoaded() {
    if (controller_)
        co_await controller_->pause();
}

Task<> VideoPlayerCore::seekLoaded(milliseconds position) {
    if (controller_ && controller_->value().initialized)
        co_await controller_->seekTo(position);
}

Task<> VideoPlayerCore::stopLoaded() {
    if (!controller_)
        co_return;
    co_await controller_->pause();
    co_await seekLoaded(0ms);
}

Task<> VideoPlayerCore::setRate(double rate) {
    if (controller_)
        co_await controller_->setPlaybackSpeed(rate);
}

Task<> VideoPlayerCore::setVolume(double volume) {
    if (controller_)
        co_await controller_->setVolume(volume);
}

void VideoPlayerCore::onControllerUpdate() {
    if (!controller_ || !controller_->value().initialized || isRecovering())
        return;
    const VideoValue value = controller_->value();
    syncStateFromController(value);
    if (value.position != state_.position)
        reportPosition(value.position);
    if (std::exchange(ended_, value.completed) != value.completed)
        reportCompleted(value.completed);
}

void VideoPlayerCore::syncStateFromController(const VideoValue& value) {
    state_.duration = value.duration;
    if (!value.size.isEmpty()) {
        state_.videoWidth = value.size.width();
        state_.videoHeight = value.size.height();
    }
    if (value.playing != state_.playing)
        setPlaying(value.playing);
    if (value.buffering != state_.buffering)
        setBuffering(value.buffering);
    if (std::exchange(state_.volume, value.volume) != value.volume)
        emit volumeStream(value.volume);
    if (std::exchange(state_.rate, value.playbackSpeed) != value.playbackSpeed)
        emit rateStream(value.playbackSpeed);
}
