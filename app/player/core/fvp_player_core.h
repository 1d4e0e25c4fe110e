#pragma once

#include "app/player/core/stable_playback_gate.h"
#include "app/player/core/video_player_core.h"

/// The plain core with a choice of tracks, and with a gate that a room's member waits for.
class FvpPlayerCore : public VideoPlayerCore {
    Q_OBJECT

public:
    explicit FvpPlayerCore(Clock& clock);

    bool stablePlaybackReached() const override { return gate_.isOpen(); }
    PlayerCoreFeatures features() const override { return {.tracks = true, .oneExternalSubtitle = true}; }

    std::vector<MediaTrack> audioTracks() const override;
    std::vector<MediaTrack> subtitleTracks() const override { return {{.id = "no"}}; }
    QString currentAudioTrack() const override;
    QString currentSubtitleTrack() const override { return "no"; }
    Task<> selectAudioTrack(QString id) override;

private:
    Task<> load(MediaSource source) override;
    void release() override;
    Task<> showTrackOfMedia(QString id) override;
    Task<> showSubtitle(QString file, QString title, QString language) override;
    VideoController& controller() const;

    StablePlaybackGate gate_;
};
