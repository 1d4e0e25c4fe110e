/*
 * Fills the hooks of RecoveringPlayerCore with calls to a VideoController that it owns. The base
 * class decides when to load, play, seek or release; this class carries it out and passes the
 * controller's reports up.
 */
#pragma once

#include "app/player/core/recovering_player_core.h"
#include "app/player/core/video_controller.h"

/// The plain core: it makes a controller for each media.
class VideoPlayerCore : public RecoveringPlayerCore {
    Q_OBJECT

public:
    explicit VideoPlayerCore(Clock& clock, const QString& name = "VideoPlayer");
    ~VideoPlayerCore() override;

    void hold(bool isHeld) override;
    Task<> setRate(double rate) override;
    Task<> setVolume(double volume) override;
    bool stablePlaybackReached() const override { return true; }
    PlayerCoreFeatures features() const override { return {}; }
    // Null after release(), so the handle must not be kept beyond the controller's life.
    MpvHandle* videoOutput() const override { return controller_ ? &controller_->mpv() : nullptr; }

protected:
    Task<> load(MediaSource source) override;
    void release() override;

    // Made in the constructor and null after release().
    std::unique_ptr<VideoController> controller_;

private:
    Task<> playLoaded() override;
    Task<> pauseLoaded() override;
    Task<bool> canSeekTo(milliseconds position) override;
    Task<> seekLoaded(milliseconds position) override;
    Task<> stopLoaded() override;
    void onControllerUpdate();

    /// What was passed on of the controller's reports.
    VideoValue told_;
};
