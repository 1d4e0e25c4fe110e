#pragma once

#include "app/player/core/mpv_player.h"
#include "app/player/core/recovering_player_core.h"
#include "app/player/core/stable_playback_gate.h"

/// The core that can do everything, and the one for downloaded files and separate audio tracks.
class MediaKitPlayerCore : public RecoveringPlayerCore {
    Q_OBJECT

public:
    MediaKitPlayerCore(Clock& clock, const PlayerCoreSettings& settings);
    ~MediaKitPlayerCore() override;

    /// Sets one mpv property. A refusal is logged and stops nobody.
    Task<> setMpvProperty(QByteArray name, QVariant value);

    void hold(bool isHeld) override;
    Task<> setRate(double rate) override;
    Task<> setVolume(double volume) override;
    bool stablePlaybackReached() const override { return gate_.isOpen(); }
    PlayerCoreFeatures features() const override;
    double fullVolume() const override { return 100; }
    MpvHandle* videoOutput() const override { return player_ ? &player_->mpv() : nullptr; }

    std::vector<MediaTrack> audioTracks() const override { return audioTracks_; }
    std::vector<MediaTrack> subtitleTracks() const override { return subtitleTracks_; }
    QString currentAudioTrack() const override { return audioTrack_; }
    QString currentSubtitleTrack() const override { return subtitleTrack_; }
    Task<> selectAudioTrack(QString id) override;
    Task<> setDecoder(QString decoder) override;
    Task<QByteArray> takeScreenshot() override;
    Task<> setShaders(QStringList files) override;

private:
    Task<> load(MediaSource source) override;
    Task<> playLoaded() override;
    Task<> pauseLoaded() override;
    Task<bool> canSeekTo(milliseconds position) override;
    Task<> seekLoaded(milliseconds position) override;
    Task<> stopLoaded() override;
    Task<> showTrackOfMedia(QString id) override;
    Task<> showSubtitle(QString file, QString title, QString language) override;
    void release() override;
    void attachPlayerStreams();
    void attachTracks();
    void onMessage(const QString& prefix, const QString& level, const QString& text);
    MpvPlayer& player();

    std::unique_ptr<MpvPlayer> player_;
    StablePlaybackGate gate_;
    std::vector<MediaTrack> audioTracks_;
    std::vector<MediaTrack> subtitleTracks_;
    QString audioTrack_;
    QString subtitleTrack_;
    bool hasShaders_ = false;
};
