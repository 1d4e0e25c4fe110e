#include "app/player/core/video_player_core.h"

VideoPlayerCore::VideoPlayerCore(Clock& clock, const QString& name)
    : RecoveringPlayerCore(clock, name) {}

VideoPlayerCore::~VideoPlayerCore() = default;

Task<> VideoPlayerCore::load(Media media, bool autoPlay, std::optional<milliseconds> startPosition) {
    // A person's volume and rate outlive the media.
    const double volume = state_.volume;
    const double rate = state_.rate;
    release();
    ended_ = false;
    controller_ = std::make_unique<VideoController>(media.url, media.headers);
    VideoController* controller = controller_.get();
    connect(controller, &VideoController::changed, this, &VideoPlayerCore::onControllerUpdate);
    connect(controller, &VideoController::audioStreamsChanged, this, &VideoPlayerCore::tracksChanged);
    emit videoOutputChanged();
    controller->setVolume(volume);
    controller->setPlaybackSpeed(rate);
    co_await controller->initialize(startPosition);
    if (autoPlay)
        co_await controller->play();
}

void VideoPlayerCore::release() {
    if (!controller_)
        return;
    controller_->disconnect(this);
    // It may be one of the controller's own signals that leads here.
    controller_.release()->deleteLater();
    emit videoOutputChanged();
}

Task<> VideoPlayerCore::playLoaded() {
    if (controller_)
        co_await controller_->play();
}

Task<> VideoPlayerCore::pauseLoaded() {
    if (controller_)
        co_await controller_->pause();
}

Task<> VideoPlayerCore::seekLoaded(milliseconds position) {
    if (controller_)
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
