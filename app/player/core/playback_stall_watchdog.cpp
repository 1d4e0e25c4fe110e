/*
 * Tells a natural end of the media from a broken connection by how near the last noted position
 * lies to the reported length, and retries the broken one with growing delays. noteMedia() and
 * notePosition() supply the position that judgeStop() weighs and recover() returns to. A run
 * number lets a waiting recovery notice, after each wait, that it was abandoned.
 */
#include "app/player/core/playback_stall_watchdog.h"

#include "platform/text/log.h"

bool isNeverEndingDuration(milliseconds duration) {
    return std::chrono::duration_cast<std::chrono::days>(duration) > std::chrono::days(36500);
}

QString durationText(milliseconds duration) {
    const qint64 total = std::abs(duration.count());
    return QStringLiteral("%1%2:%3:%4.%5")
        .arg(duration < 0ms ? "-" : "")
        .arg(total / 3600000)
        .arg(total / 60000 % 60, 2, 10, QChar('0'))
        .arg(total / 1000 % 60, 2, 10, QChar('0'))
        .arg(total % 1000 * 1000, 6, 10, QChar('0'));
}

void PlaybackStallWatchdog::noteMedia(const QString& address, std::optional<milliseconds> startPosition) {
    // The same address keeps its history, so a reopening by recover() doesn't reset the limit on
    // attempts.
    if (address != media_) {
        lastReopenPosition_.reset();
        reopenTimes_.clear();
    }
    media_ = address;
    endAccepted_ = false;
    lastPosition_ = startPosition.value_or(0ms);
}

void PlaybackStallWatchdog::notePosition(milliseconds position) {
    // Positions told during a reopening must not replace the place where playback broke off.
    if (recovering_)
        return;
    endAccepted_ = false;
    lastPosition_ = position;
}

bool PlaybackStallWatchdog::isNaturalEnd(milliseconds duration) const {
    if (duration <= 0ms || isNeverEndingDuration(duration))
        return false;
    // The tolerance is 1% of the length within limits: 3 s for a 2-minute clip, 6 s for 10
    // minutes, 15 s for 2 hours.
    return duration - lastPosition_ <= std::clamp<milliseconds>(duration / 100, 3s, 15s);
}

StopVerdict PlaybackStallWatchdog::judgeStop(milliseconds duration) {
    if (recovering_ || endAccepted_)
        return StopVerdict::ignore;
    if (isNaturalEnd(duration))
        return StopVerdict::normal;
    const QString position = durationText(lastPosition_);
    // A second stop within 3 s of the previous unexpected one counts as the end; otherwise a wrong
    // length would cause reopening again and again.
    if (lastReopenPosition_ && std::chrono::abs(lastPosition_ - *lastReopenPosition_) <= 3s) {
        logLine(QStringLiteral("%1 重开后仍停在 %2，按播放完成处理").arg(name_, position));
        lastReopenPosition_.reset();
        endAccepted_ = true;
        return StopVerdict::acceptedEnd;
    }
    lastReopenPosition_ = lastPosition_;
    logLine(QStringLiteral("%1 播放在 %2 意外停止（时长 %3）").arg(name_, position, durationText(duration)));
    return StopVerdict::unexpectedStop;
}

std::optional<milliseconds> PlaybackStallWatchdog::nextReopenDelay() {
    while (!reopenTimes_.empty() && clock_.elapsed() - reopenTimes_.front() > 120s)
        reopenTimes_.pop_front();
    if (reopenTimes_.size() >= 3)
        return std::nullopt;
    reopenTimes_.push_back(clock_.elapsed());
    // With no recent attempts the delays are 800, 1600 and 2400 ms; attempts from earlier
    // recoveries count too.
    return reopenTimes_.size() * 800ms;
}

void PlaybackStallWatchdog::abandonRecovery() {
    ++run_;
    recovering_ = false;
}

Task<> PlaybackStallWatchdog::recover(std::function<Task<>(milliseconds)> reopen,
                                      std::function<Task<>(milliseconds)> stopAtBreak) {
    if (recovering_)
        co_return;
    recovering_ = true;
    const int run = ++run_;
    const Finally finished(this, [this, run] {
        // An abandoned run must not clear the flag of a newer one.
        if (run == run_)
            recovering_ = false;
    });
    // Copied, because noteMedia() may change lastPosition_ during the reopening.
    const milliseconds position = lastPosition_;
    const QString positionText = durationText(position);
    try {
        while (const auto delay = nextReopenDelay()) {
            logLine(QStringLiteral("%1 第 %2 次从 %3 重开续播")
                        .arg(name_, QString::number(reopenTimes_.size()), positionText));
            co_await clock_.wait(*delay);
            if (run != run_)
                co_return;
            try {
                co_await reopen(position);
                co_return;
            } catch (const std::exception& error) {
                if (run != run_)
                    co_return;
                logLine(QStringLiteral("%1 重开失败: %2").arg(name_, errorText(error)));
            }
        }
        logLine(QStringLiteral("%1 重试次数用完，停在中断处 %2").arg(name_, positionText));
        co_await clock_.wait(300ms);
        if (run == run_)
            co_await stopAtBreak(position);
    } catch (const std::exception& error) {
        logLine(QStringLiteral("%1 意外停止后恢复失败: %2").arg(name_, errorText(error)));
    }
}
