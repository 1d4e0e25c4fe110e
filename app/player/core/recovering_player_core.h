#pragma once

#include "app/player/core/base_player_core.h"
#include "app/player/core/playback_stall_watchdog.h"

/// What all cores share: they remember the media, reopen it when its connection breaks off, and wait where it
/// broke when that does not help.
class RecoveringPlayerCore : public BasePlayerCore {
    Q_OBJECT

public:
    RecoveringPlayerCore(Clock& clock, const QString& name);

    Task<> open(QString url, bool autoPlay, Headers headers, std::optional<milliseconds> startPosition,
                QString audioUrl) final;
    Task<> play() final;
    Task<> pause() final;
    Task<> seek(milliseconds position) final;
    Task<> stop() final;
    Task<bool> reopenAt(milliseconds position) final;
    Task<> dispose() final;
    QString displayName() const final { return name_; }

protected:
    struct Media {
        QString url;
        Headers headers;
        QString audioUrl;
    };
    /// These act on the player itself; without one they do nothing.
    virtual Task<> load(Media media, bool autoPlay, std::optional<milliseconds> startPosition) = 0;
    virtual Task<> playLoaded() = 0;
    virtual Task<> pauseLoaded() = 0;
    virtual Task<> seekLoaded(milliseconds position) = 0;
    virtual Task<> stopLoaded() = 0;
    virtual void release() = 0;

    /// The player's reports, judged and published.
    void reportPosition(milliseconds position);
    void reportCompleted(bool completed);

    void setPlaying(bool playing);
    void setBuffering(bool buffering);
    void setPosition(milliseconds position);

    bool isRecovering() const { return watchdog_.isRecovering(); }

private:
    Task<> openRemembered(bool autoPlay, std::optional<milliseconds> startPosition);
    Task<> parkAt(milliseconds position);
    void setCompleted(bool completed);

    QString name_;
    PlaybackStallWatchdog watchdog_;
    Media media_;
    /// Where the player gave up; playing on opens the media there.
    std::optional<milliseconds> parkedAt_;
    bool disposed_ = false;
};
