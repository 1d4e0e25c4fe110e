#pragma once

#include <QSet>
#include <QString>

#include <optional>

/// Subtitles in WebVTT that come in pieces, as one text.
class JoinedSubtitles {
public:
    /// `start` is when the times of the film itself begin, and `place` where that lies in what a person sees.
    /// Pieces tell how their times go with the film's; those that don't count from its beginning.
    void add(const QString& piece, std::optional<double> start, double place);
    /// Empty while there is no line.
    const QString& text() const { return text_; }

private:
    /// How much later than its own times say a piece is to be seen.
    double delayOf(const QString& head, std::optional<double> start, double place);

    QString text_;
    /// A line that goes on into the next piece stands in both.
    QSet<QString> known_;
    /// What the first piece says of the film's times, for films that don't tell them.
    std::optional<double> start_;
};
