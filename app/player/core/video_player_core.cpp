/*
 * Stands between the recovering base class and one controller: commands go down to controller_,
 * and its changed() signal comes back through onControllerUpdate(), which copies the values into
 * state_ and reports them. release() destroys the controller, so the forwarding methods other than
 * load() first check whether there is one and otherwise do nothing.
 */
#include "app/player/core/video_player_core.h"

VideoPlayerCore::VideoPlayerCore(Clock& clock, const QString& name)
    : RecoveringPlayerCore(clock, name)
    , controller_(std::make_unique<VideoController>(clock)) {
    connect(controller_.get(), &VideoController::changed, this, &VideoPlayerCore::onControllerUpdate);
    connect(controller_.get(), &VideoController::audioStreamsChanged, this, [this] {
        state_.hasPicture = controller_->value().hasPicture;
        emit tracksChanged();
    });
}

VideoPlayerCore::~VideoPlayerCore() = default;

Task<> VideoPlayerCore::load(MediaSource source) { return controller_->initialize(source); }

void VideoPlayerCore::release() { controller_.reset(); }

Task<> VideoPlayerCore::playLoaded() {
    if (controller_)
        co_await controller_->play();
}

Task<> VideoPlayerCore::pauseLoaded() {
    if (controller_)
        co_await controller_->pause();
}

// Without a controller the answer is yes; seekLoaded() then has nothing to move and returns at
// once.
Task<bool> VideoPlayerCore::canSeekTo(milliseconds position) {
    return controller_ ? controller_->canSeekTo(position) : readyTask(true);
}

Task<> VideoPlayerCore::seekLoaded(milliseconds position) {
    if (controller_ && controller_->value().initialized)
        co_await controller_->seekTo(position);
}

Task<> VideoPlayerCore::stopLoaded() {
    if (!controller_)
        co_return;
    // Stopping keeps the controller and its media: it pauses, then goes back to the beginning.
    co_await controller_->pause();
    // Nobody waits for the first picture of something that is stopped.
    seekLoaded(0ms);
}

void VideoPlayerCore::hold(bool isHeld) {
    if (controller_)
        controller_->hold(isHeld);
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
    if (!controller_)
        return;
    // A copy, because the signals below run foreign code while the values are still being read.
    const VideoValue value = controller_->value();
    // An empty size, as before the first picture, leaves the last known width and height in place.
    if (!value.size.isEmpty()) {
        state_.videoWidth = value.size.width();
        state_.videoHeight = value.size.height();
    }
    // std::exchange stores the new value before the comparison, so listeners already find it in
    // state_. Going from 1.0 to 0.5 emits once, and a second update with 0.5 emits nothing.
    if (std::exchange(state_.volume, value.volume) != value.volume)
        emit volumeStream(value.volume);
    if (std::exchange(state_.rate, value.playbackSpeed) != value.playbackSpeed)
        emit rateStream(value.playbackSpeed);
    reportLive(value.isLive);
    reportDuration(value.duration);
    if (std::exchange(told_.position, value.position) != value.position)
        reportPosition(value.position);
    if (std::exchange(told_.completed, value.completed) != value.completed)
        reportCompleted(value.completed);
    reportPlaying(value.playing);
    reportBuffering(value.buffering);
}
