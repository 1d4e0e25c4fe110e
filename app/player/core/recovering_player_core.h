#pragma once

#include "app/player/core/base_player_core.h"
#include "app/player/core/playback_stall_watchdog.h"

/// What all cores share: they remember the media, reopen it when its connection breaks off, and wait where it
/// broke when that does not help.
///
/// A live stream has no place to wait at: it is opened anew for a while, and after a longer pause too, and
/// shows what is on then. When it has a length by then, or nothing more comes, it is over.
///
/// To everyone outside, a broken connection is a wait for data: playback stays "playing" and "buffering", at
/// the place that the person wants, until it goes on or has failed.
class RecoveringPlayerCore : public BasePlayerCore {
    Q_OBJECT

public:
    RecoveringPlayerCore(Clock& clock, const QString& name);

    Task<> open(MediaSource source) final;
    Task<> play() final;
    Task<> pause() final;
    Task<> seek(milliseconds position) final;
    Task<> stop() final;
    Task<bool> reopenAt(milliseconds position) final;
    Task<> showAgain() final;
    Task<> dispose() final;
    milliseconds positionNow() const final;
    Task<> selectSubtitleTrack(QString id) final;
    Task<> addSubtitle(QString file, QString title, QString language) final;
    QString displayName() const final { return name_; }

protected:
    /// These act on the player itself; without one they do nothing.
    virtual Task<> load(MediaSource source) = 0;
    virtual Task<> playLoaded() = 0;
    virtual Task<> pauseLoaded() = 0;
    /// False where the media has to be opened once more for it.
    virtual Task<bool> canSeekTo(milliseconds position) = 0;
    virtual Task<> seekLoaded(milliseconds position) = 0;
    virtual Task<> stopLoaded() = 0;
    virtual void release() = 0;
    /// For cores that have tracks.
    virtual Task<> showTrackOfMedia(QString id) { return BasePlayerCore::selectSubtitleTrack(id); }
    virtual Task<> showSubtitle(QString file, QString title, QString language) {
        return BasePlayerCore::addSubtitle(file, title, language);
    }

    /// The player's reports, judged and published.
    void reportPlaying(bool playing);
    void reportBuffering(bool buffering);
    void reportLive(bool isLive);
    void reportDuration(milliseconds duration);
    void reportPosition(milliseconds position);
    void reportCompleted(bool completed);

private:
    struct Subtitle {
        QString file;
        QString title;
        QString language;
    };
    /// What the person wants of a media that cannot follow at the moment.
    struct Wish {
        bool playing = false;
        milliseconds position{0};
    };
    enum class Stage {
        /// The player's reports hold.
        running,
        /// The media is being reopened.
        recovering,
        /// It was stopped, or reopening did not help: play() opens it where it was.
        parked,
    };

    Task<> openSource();
    bool isLastPicture(milliseconds position);
    void judgeEnd();
    Task<> readAnewFrom(milliseconds position, bool isPlaying);
    int beginRecovery(Wish wish);
    void finishRecovery(int run);
    Task<> recover();
    Task<> rejoinLive();
    Task<> reopenAsWished();
    void park(const QString& error);
    void endLive();
    void leaveRecovery();
    void publish();
    void setPosition(milliseconds position);
    void setCompleted(bool completed);

    Clock& clock_;
    QString name_;
    PlaybackStallWatchdog watchdog_;
    MediaSource source_;
    /// Does not lie in the media, and is added again when that is reopened.
    std::optional<Subtitle> subtitle_;
    Stage stage_ = Stage::running;
    Wish wish_;
    int recovery_ = 0;
    /// Where the person sent the film last, until it goes on from there.
    std::optional<milliseconds> sought_;
    bool hasArrived_ = false;
    /// Where it was reported to be instead.
    std::optional<milliseconds> leap_;
    int seeks_ = 0;
    Completer<> recovered_;
    /// What the player itself said last.
    bool playerPlays_ = false;
    bool playerWaits_ = false;
    bool playerEnded_ = false;
    /// Whether something was seen or heard of the media, and whether it was since it was sent to where it
    /// runs from.
    bool hasPlayed_ = false;
    bool hasPlayedHere_ = false;
    milliseconds runsFrom_{0};
    milliseconds reportedAt_{0};
    /// When a live stream was opened, paused, and broke off for the first time since it ran well.
    milliseconds joinedAt_{0};
    std::optional<milliseconds> pausedAt_;
    std::optional<milliseconds> lostAt_;
    /// Ends one that waits for data without a break.
    Timer liveLimit_;
    bool isLiveOver_ = false;
    bool disposed_ = false;
};
