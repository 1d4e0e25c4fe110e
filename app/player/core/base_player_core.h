#pragma once

#include "app/player/core/media_source.h"
#include "app/player/core/player_core_state.h"
#include "app/settings/player_core.h"
#include "platform/async/task.h"

#include <QStringList>

#include <vector>

class MpvHandle;

/// What a core can do. Pages ask this; they never test which core they have.
struct PlayerCoreFeatures {
    /// A separate audio address, and files from the offline downloads.
    bool separateAudio = false;
    /// Decoder and memory options, the switch of the decoding mode, the filter for inserted segments.
    bool decodingMode = false;
    bool shaders = false;
    bool screenshot = false;
    /// The core looks after playback that hangs when the application comes back to the foreground.
    bool resumeCheck = false;
    /// Audio and subtitle tracks to choose from, and external subtitles.
    bool tracks = false;
    /// An external subtitle takes the place of the one before; otherwise it joins the tracks.
    bool oneExternalSubtitle = false;
};

/// One audio or subtitle track. The lists begin with the player's own choice, id "auto", where there is one,
/// and with none at all, id "no".
struct MediaTrack {
    QString id;
    QString title;
    QString language;
    /// Of a track that does not lie in the media itself.
    QString file;

    bool isReal() const { return id != QLatin1String("auto") && id != QLatin1String("no"); }
    bool operator==(const MediaTrack&) const = default;
};

/// One player. A page creates it with createPlayerCore, opens any number of media in it, one after the other,
/// and disposes of it once. Everything runs on the UI thread and nothing blocks it.
///
/// Tasks end when the player took the command; seek() when playback goes on at the new place. open() fails
/// with the player's error; when another open() or a stop() overtakes it, it ends with Cancelled.
class BasePlayerCore : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    virtual Task<> open(MediaSource source) = 0;
    virtual Task<> play() = 0;
    virtual Task<> pause() = 0;
    /// Stands still until it is let go; meanwhile it counts as waiting for data.
    virtual void hold(bool) {}
    /// Of several quick seeks the last one counts, and all end with it.
    virtual Task<> seek(milliseconds position) = 0;
    /// Fails for a rate of 0 or below.
    virtual Task<> setRate(double rate) = 0;
    /// From 0 to fullVolume().
    virtual Task<> setVolume(double volume) = 0;
    virtual Task<> stop() = 0;
    /// Opens the current media once more at a position, playing. False when there is none.
    virtual Task<bool> reopenAt(milliseconds position) = 0;
    /// Shows the picture at which a media was stopped, without playing it.
    virtual Task<> showAgain() { return readyTask(); }
    /// Stops and releases the player; no signal comes afterwards. Destroying the core does the same at once.
    virtual Task<> dispose() = 0;

    const PlayerCoreState& state() const { return state_; }
    /// Where playback is at this very moment; the position in state() is as old as its last report.
    virtual milliseconds positionNow() const { return state_.position; }
    /// Whether the current media runs well enough to be moved to the position of a room's owner.
    virtual bool stablePlaybackReached() const = 0;
    virtual QString displayName() const = 0;
    virtual PlayerCoreFeatures features() const = 0;
    virtual double fullVolume() const { return 1.0; }

    /// What a MpvVideoItem shows: `MpvVideoItem { player: page.videoOutput }`. None once the core is disposed
    /// of.
    virtual MpvHandle* videoOutput() const = 0;

    virtual std::vector<MediaTrack> audioTracks() const { return {}; }
    virtual std::vector<MediaTrack> subtitleTracks() const { return {}; }
    /// The id of the chosen track.
    virtual QString currentAudioTrack() const { return {}; }
    virtual QString currentSubtitleTrack() const { return {}; }
    virtual Task<> selectAudioTrack(QString id);
    virtual Task<> selectSubtitleTrack(QString id);
    /// Loads a subtitle file and shows it.
    virtual Task<> addSubtitle(QString address, QString title, QString language);

    /// The decoder of the media that plays and of those after it; "no" decodes in software.
    virtual Task<> setDecoder(QString decoder);

    /// The current picture without subtitles, as PNG.
    virtual Task<QByteArray> takeScreenshot();
    /// The files of the shaders that scale the picture; none switches them off. Whether the driver takes them
    /// shows with the next picture: see shadersRefused().
    virtual Task<> setShaders(QStringList files);

signals:
    void playingStream(bool playing);
    void bufferingStream(bool buffering);
    void positionStream(milliseconds position);
    void durationStream(milliseconds duration);
    void bufferedStream(milliseconds buffered);
    void volumeStream(double volume);
    void rateStream(double rate);
    void completedStream(bool completed);

    /// The connection to the open media is gone, and it is being opened again.
    void brokeOff();
    /// Playback of the open media ended for good, with a text for the user; play() tries again from there.
    void failed(const QString& error);

    /// The picture goes on without the shaders, which the driver could not use.
    void shadersRefused();

    /// The tracks or the choice among them changed.
    void tracksChanged();
    /// Those that the person chose cannot be had; the old ones stay.
    void subtitlesMissing();

protected:
    PlayerCoreState state_;
};

/// The settings that the mpv core takes; the others play with their own.
struct PlayerCoreSettings {
    bool adFilterEnabled = false;
    /// "auto-safe", "stereo", "5.1" or "7.1".
    QString audioChannels = QStringLiteral("auto-safe");
    /// "no" when hardware acceleration is off.
    QString hardwareDecoder = QStringLiteral("auto-safe");
    bool lowMemoryMode = false;
    /// Subtitles look as their makers drew them; otherwise all are plain text.
    bool subtitleStyles = true;
};

std::unique_ptr<BasePlayerCore> createPlayerCore(PlayerCore core, Clock& clock,
                                                 const PlayerCoreSettings& settings = {});
