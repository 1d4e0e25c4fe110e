/*
 * Joins pieces of WebVTT into one text with times that fit the film. One delay for each piece is
 * worked out from its first block and added to all its cues; blocks without times, such as the
 * head, are dropped. The lines already seen and the film's beginning last from call to call, so
 * each film needs an object of its own.
 */
#include "app/player/hls/web_vtt.h"

#include <QRegularExpression>

#include <cmath>

namespace {

/// The clock of a broadcast begins anew then.
constexpr double roundOfClock = double(1LL << 33) / 90000;

double secondsOf(const QRegularExpressionMatch& time, int first) {
    return time.captured(first).toInt() * 3600 + time.captured(first + 1).toInt() * 60 +
           time.captured(first + 2).toDouble();
}

QString timeText(double seconds) {
    const qint64 all = std::llround(std::max(0.0, seconds) * 1000);
    return QStringLiteral("%1:%2:%3.%4")
        .arg(all / 3600000, 2, 10, QChar('0'))
        .arg(all / 60000 % 60, 2, 10, QChar('0'))
        .arg(all / 1000 % 60, 2, 10, QChar('0'))
        .arg(all % 1000, 3, 10, QChar('0'));
}

} // namespace

double JoinedSubtitles::delayOf(const QString& head, std::optional<double> start, double place) {
    static const QRegularExpression filmTime("X-TIMESTAMP-MAP=.*MPEGTS:(\\d+)");
    static const QRegularExpression ownTime("X-TIMESTAMP-MAP=.*LOCAL:(?:(\\d+):)?(\\d+):(\\d+\\.\\d+)");
    const auto time = filmTime.match(head);
    if (!time.hasMatch())
        return 0;
    const double seconds = time.captured(1).toDouble() / 90000;
    start_ = start_.value_or(seconds);
    // The remainder takes the shortest way round the clock: a piece at 0 s, in a film that began 5
    // s before the clock restarted, is 5 s in and not a whole round back. Without LOCAL the
    // piece's own time counts as 0.
    return std::remainder(seconds - start.value_or(*start_), roundOfClock) + place -
           secondsOf(ownTime.match(head), 1);
}

void JoinedSubtitles::add(const QString& piece, std::optional<double> start, double place) {
    static const QRegularExpression border("\\n(?:[ \\t]*\\n)+");
    static const QRegularExpression times(
        "^(?:(\\d+):)?(\\d+):(\\d+\\.\\d+)[ \\t]+-->[ \\t]+(?:(\\d+):)?(\\d+):(\\d+\\.\\d+)",
        QRegularExpression::MultilineOption);
    const QStringList blocks = piece.trimmed().replace("\r\n", "\n").split(border, Qt::SkipEmptyParts);
    const double delay = delayOf(blocks.value(0), start, place);
    for (const QString& block : blocks) {
        const auto time = times.match(block);
        // A cue that ends at or before zero is left out; one that only starts before zero is shown
        // from zero on, by timeText().
        const double end = time.hasMatch() ? secondsOf(time, 4) + delay : 0;
        if (end <= 0)
            continue;
        const QString line = timeText(secondsOf(time, 1) + delay) + " --> " + timeText(end) +
                             block.mid(time.capturedEnd()) + "\n\n";
        if (known_.contains(line))
            continue;
        known_ << line;
        text_ += text_.isEmpty() ? "WEBVTT\n\n" + line : line;
    }
}
