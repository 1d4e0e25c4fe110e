#pragma once

#include "app/player/core/media_tracks.h"
#include "app/player/core/separate_sound.h"
#include "app/player/core/subtitle_tracks.h"
#include "platform/mpv/mpv_handle.h"

#include <QSize>

/// Plays one media at a time on mpv and tells in plain values what goes on. Every core sits on one.
class MpvPlayer : public QObject {
    Q_OBJECT

public:
    /// The options come on top of those that every player has.
    explicit MpvPlayer(Clock& clock, const MpvHandle::Options& options = {});

    MpvHandle& mpv() { return mpv_; }

    /// Done when the media is known and its tracks are chosen. Fails with a text for the user; Cancelled when
    /// another open() or a stop() comes first.
    Task<> open(MediaSource source);
    /// After the end it begins anew.
    Task<> play();
    Task<> pause();
    /// Stands still until it is let go, without being paused: to everyone else it waits for data.
    void hold(bool isHeld);
    /// False for what lies behind in a film whose host sends it only from its beginning, unless that is kept.
    Task<bool> canSeekTo(milliseconds position);
    /// Done when playback goes on at the new place, or has ended there. Of several seeks only the last one
    /// arrives, and all are done then.
    Task<> seek(milliseconds position);
    Task<> setRate(double rate);
    /// The person's choice of sound or subtitles; the media after this keep it where they have such a track.
    Task<> selectTrack(TrackKind kind, QString id);
    Task<> showSubtitleFile(QString file, QString title, QString language) {
        return subtitles_.showFile(file, title, language);
    }
    /// 100 is full volume.
    Task<> setVolume(double volume);
    Task<> stop();
    /// The current picture without subtitles, as PNG.
    Task<QByteArray> takeScreenshot();

signals:
    void playing(bool playing);
    void buffering(bool buffering);
    void position(milliseconds position);
    void duration(milliseconds duration);
    /// Told of each media before it begins: it has neither a length nor another place to go to.
    void live(bool isLive);
    void buffered(milliseconds buffered);
    void volume(double volume);
    void rate(double rate);
    /// The media ended, or its connection did.
    void completed(bool completed);
    void size(QSize size);
    /// mpv's "track-list" with the subtitles beside the film, and the ids of the chosen tracks ("no" for none).
    void tracks(const QVariantList& tracks);
    void chosenAudio(const QString& id);
    void chosenSubtitle(const QString& id);

private:
    void observeAll();
    void followFiles();
    void followSurface();
    Task<> onPreloaded(quint64 number);
    /// Invalid when there is none.
    Task<QVariant> knownValue(QByteArray property);
    void goOnLoading();
    void load();
    void loadForPicture();
    void followSeeks();
    /// Begins to read so much earlier.
    void goTo(milliseconds position, milliseconds lead);
    Task<> arriveAtPosition();
    void arrive();
    /// Gives the address to open.
    QString setRequest(const MediaSource& source);
    void bringSoundBack();
    void setEnded(bool ended);
    Task<> setPaused(bool paused);
    void updatePlaying();
    void updateBuffering();
    /// Nothing of the media can be decoded for now.
    void setReading(bool isReading);
    Task<> watchMemory();

    Clock& clock_;
    MpvHandle mpv_;
    TrackChoices choices_;
    QVariantList tracks_;
    /// Without those that were added since the media was opened.
    QVariantList ownTracks_;
    MediaSource source_;
    SeparateSound separateSound_;
    SubtitleTracks subtitles_;
    milliseconds position_{};
    Timer surfaceLimit_;
    Timer memoryWatch_;
    qint64 memoryBefore_ = 0;
    /// The host sends the media only from its beginning.
    bool isSeekingForced_ = false;
    /// The media comes as a list of segments.
    bool isHls_ = false;
    bool isLive_ = false;
    /// The media began without a surface.
    bool isPictureMissing_ = false;
    Timer seekLimit_;
    std::optional<quint64> held_;
    Completer<> opening_;
    Completer<> arrival_;
    /// Where the newest seek goes, until the player has been there once.
    std::optional<milliseconds> target_;
    /// The player went for the place of the newest seek.
    bool seekBegan_ = false;
    int run_ = 0;
    qint64 entry_ = 0;
    qint64 started_ = 0;
    bool idle_ = true;
    /// As the player says, and as it is to be.
    bool paused_ = true;
    /// Also while it is only held.
    bool standsStill_ = true;
    bool isPauseWanted_ = true;
    bool isHeld_ = false;
    bool starting_ = false;
    bool seeking_ = false;
    bool waitingForData_ = false;
    bool ended_ = false;
    bool hadSoundDevice_ = false;
    /// It plays on in silence.
    bool hasLostSound_ = false;
    std::optional<bool> toldPlaying_;
    std::optional<bool> toldBuffering_;
};
