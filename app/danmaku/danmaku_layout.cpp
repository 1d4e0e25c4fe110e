#include "app/danmaku/danmaku_layout.h"

#include <algorithm>
#include <cmath>

namespace {

/// Sub-titles stand below this part of the height.
constexpr double aboveSubtitles = 0.82;
constexpr double gap = 24;
constexpr double fontHeight = 1.4;

/// The last comment of a line.
struct Line {
    double start = -1e9;
    double end = -1e9;
    double speed = 1;
    double width = 0;

    /// Its tail has come in, and the next one does not reach it before it has left.
    bool takes(double time, double speedOfNext, double areaWidth) const {
        return speed * (time - start) >= width + gap && time + (areaWidth - gap) / speedOfNext >= end;
    }
};

int lineCount(const DanmakuArrangement& arrangement, double lineStep) {
    const double height = arrangement.area.height() * aboveSubtitles * arrangement.share;
    return std::max(1, int(height / lineStep));
}

} // namespace

std::vector<FlyingText> layOutComments(const std::vector<DanmakuComment>& comments,
                                       const DanmakuArrangement& arrangement,
                                       const std::function<double(const QString&, double size)>& widthOf) {
    std::vector<FlyingText> texts;
    const double areaWidth = arrangement.area.width();
    if (areaWidth <= 0 || arrangement.area.height() <= 0)
        return texts;
    const double lineStep = arrangement.fontSize * fontHeight * arrangement.lineHeight;
    const int count = lineCount(arrangement, lineStep);
    std::vector<Line> moving(count);
    // Comments that stand are read at once and need less time.
    const double standing = std::max(4.0, arrangement.duration / 2);
    std::vector<double> freeAtTop(count, -1e9), freeAtBottom(count, -1e9);

    texts.reserve(comments.size());
    for (const DanmakuComment& comment : comments) {
        FlyingText text{.text = comment.text,
                        .colour = comment.colour,
                        .size = arrangement.fontSize * std::clamp(comment.fontSize / 25.0, 0.75, 1.2),
                        .start = comment.time};
        if (comment.place == DanmakuComment::moving) {
            const double width = widthOf(comment.text, text.size);
            text.speed = (areaWidth + width) / arrangement.duration;
            text.end = text.start + arrangement.duration;
            const auto line = std::ranges::find_if(moving, [&](const Line& candidate) {
                return candidate.takes(text.start, text.speed, areaWidth);
            });
            if (line == moving.end())
                continue;
            *line = {text.start, text.end, text.speed, width};
            text.y = double(line - moving.begin()) * lineStep;
        } else {
            const bool isTop = comment.place == DanmakuComment::top;
            auto& lines = isTop ? freeAtTop : freeAtBottom;
            const auto line =
                std::ranges::find_if(lines, [&](double freeFrom) { return freeFrom <= text.start; });
            if (line == lines.end())
                continue;
            text.end = *line = text.start + standing;
            const double distance = double(line - lines.begin()) * lineStep;
            text.y = isTop ? distance : arrangement.area.height() * aboveSubtitles - lineStep - distance;
        }
        texts.push_back(std::move(text));
    }
    return texts;
}
