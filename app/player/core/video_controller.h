#pragma once

#include "app/player/core/base_player_core.h"
#include "app/player/core/mpv_player.h"

#include <QTemporaryFile>

/// What a controller plays and how.
struct VideoValue {
    bool initialized = false;
    bool playing = false;
    bool buffering = false;
    bool completed = false;
    milliseconds position{0};
    milliseconds duration{0};
    bool isLive = false;
    double volume = 1.0;
    double playbackSpeed = 1.0;
    QSize size;
    bool hasPicture = true;
};

/// The player behind the plain cores, and everything they know about the library underneath.
class VideoController : public QObject {
    Q_OBJECT

public:
    explicit VideoController(Clock& clock);

    /// Opens a local file, a web address with its request headers, or the name of a file among the
    /// application's own.
    Task<> initialize(MediaSource source);
    const VideoValue& value() const { return value_; }

    Task<> play() { return player_.play(); }
    Task<> pause() { return player_.pause(); }
    void hold(bool isHeld) { player_.hold(isHeld); }
    Task<bool> canSeekTo(milliseconds position) { return player_.canSeekTo(position); }
    Task<> seekTo(milliseconds position) { return player_.seek(position); }
    /// From 0 to 1.
    Task<> setVolume(double volume);
    Task<> setPlaybackSpeed(double speed) { return player_.setRate(speed); }

    const std::vector<MediaTrack>& audioStreams() const { return audioStreams_; }
    const QString& activeAudioStream() const { return activeAudioStream_; }
    Task<> setActiveAudioStream(QString id);
    /// Takes the place of the subtitle before; an empty path switches it off.
    Task<> setExternalSubtitle(QString path);

    MpvHandle& mpv() { return player_.mpv(); }

signals:
    void changed();
    void audioStreamsChanged();

private:
    template <class Value> auto store(Value VideoValue::*member);
    QString playableAddress(const QString& address);

    std::unique_ptr<QTemporaryFile> asset_;
    MpvPlayer player_;
    VideoValue value_;
    std::vector<MediaTrack> audioStreams_;
    QString activeAudioStream_;
    /// The number of its track.
    QVariant externalSubtitle_;
};
