#pragma once

#include "app/sources/quark/play_answers.h"

/// How the video page says what it knows of a file.

/// "45分07秒", "1小时01分01秒".
QString formatQuarkDuration(qint64 seconds);
/// The beginning and the end of a long one.
QString shortFileId(const QString& fileId);

struct SubtitleFacts {
    int count = 0;
    QString current;
    QString type;
};
/// Rows of "label" and "value"; one with "section" stands over those that follow.
QVariantList quarkVideoFacts(const QuarkPlayInfo& info, const SubtitleFacts& subtitles, const QString& fileId,
                             double speed);
