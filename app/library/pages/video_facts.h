#pragma once

#include <QString>
#include <QVariantList>

/// What can be read out of the description of a video.
struct VideoFacts {
    /// {"label", "value"}: who directed it, who plays, when it was made.
    QVariantList chips;
    /// Its story, or the whole description when that has no labelled lines.
    QString synopsis;
};

VideoFacts parseDescriptionFacts(const QString& description);
