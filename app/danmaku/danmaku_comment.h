#pragma once

#include "platform/text/json.h"

#include <QColor>

/// One line that somebody wrote to a moment of a video.
struct DanmakuComment {
    enum Place { moving, top, bottom };

    /// Seconds from the start of the video.
    double time = 0;
    Place place = moving;
    QColor colour = Qt::white;
    QString text;
    /// As its writer chose it; 25 is the usual one.
    int fontSize = 25;

    /// The same words at the same moment in the same place are the same comment.
    QString key() const;
    bool operator==(const DanmakuComment& other) const { return key() == other.key(); }
};

/// Reads a reply of the comment service, in the order of time. What is no comment is left out, and of two
/// that are the same the second.
std::vector<DanmakuComment> parseDanmakuComments(const Json& reply);

/// Words from strangers as one line that can be drawn: without control characters and marks that turn the
/// direction of writing, and no longer than a line that one can read as it passes.
QString oneLine(const QString& text);
