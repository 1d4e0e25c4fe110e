#pragma once

#include "app/danmaku/danmaku_comment.h"
#include "app/danmaku/flying_text.h"

/// How comments use the room that they have.
struct DanmakuArrangement {
    /// From the upper edge down to the sub-titles.
    QSizeF area;
    /// In pixels, for a comment of the usual size.
    double fontSize = 20;
    /// From one line to the next, as a multiple of the font's own height.
    double lineHeight = 1.2;
    /// The part of the height that moving comments may use, from above.
    double share = 1;
    /// Seconds that a comment is on its way.
    double duration = 8;
};

/// Gives each comment its line, so that none covers another, whether it moves or stands. One that finds no free line is left out. The
/// same comments give the same lines, wherever playback begins.
std::vector<FlyingText> layOutComments(const std::vector<DanmakuComment>& comments,
                                       const DanmakuArrangement& arrangement,
                                       const std::function<double(const QString&, double size)>& widthOf);
