#pragma once

#include "platform/async/task.h"
#include "platform/clock/clock.h"

#include <deque>

/// What a reported end of the media is.
enum class StopVerdict {
    /// The natural end.
    normal,
    /// Nothing: playback is being recovered, or the end is known.
    ignore,
    /// The player stopped again where it was reopened, so this is taken for the end.
    acceptedEnd,
    /// The connection broke off.
    unexpectedStop,
};

/// Judges each reported end of the media, and reopens what merely broke off: at most three times in 120 s. It
/// holds no player. Every core owns one.
class PlaybackStallWatchdog : public QObject {
    Q_OBJECT

public:
    /// The core's name begins the log lines.
    PlaybackStallWatchdog(Clock& clock, QString name)
        : clock_(clock)
        , name_(std::move(name)) {}

    /// Every opened media, also one that recover() opens again.
    void noteMedia(const QString& address, std::optional<milliseconds> startPosition);
    /// Every position, as long as the media is not completed.
    void notePosition(milliseconds position);
    bool isNaturalEnd(milliseconds duration) const;
    StopVerdict judgeStop(milliseconds duration);

    /// Reopens the media where it stopped, or parks the player there when that was tried often enough. Both
    /// functions get that position; reopen fails with what went wrong.
    Task<> recover(std::function<Task<>(milliseconds)> reopen,
                   std::function<Task<>(milliseconds)> stopAtBreak);
    /// Ends a recovery that is under way: something else is to be played, or nothing.
    void abandonRecovery();

    bool isRecovering() const { return recovering_; }
    milliseconds lastPosition() const { return lastPosition_; }

private:
    std::optional<milliseconds> nextReopenDelay();

    Clock& clock_;
    QString name_;
    QString media_;
    milliseconds lastPosition_{};
    std::optional<milliseconds> lastReopenPosition_;
    std::deque<milliseconds> reopenTimes_;
    int run_ = 0;
    bool recovering_ = false;
    bool endAccepted_ = false;
};

/// Live streams report lengths of centuries.
bool isNeverEndingDuration(milliseconds duration);
/// "0:12:00.000000"
QString durationText(milliseconds duration);
