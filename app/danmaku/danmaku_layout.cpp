#include "app/danmaku/danmaku_layout.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double gap = 24;
constexpr double fontHeight = 1.4;

/// One line of the picture, and who is on it. Those that stand are known before the first one moves.
struct Lane {
    struct Standing {
        double start = 0;
        double end = 0;
        double width = 0;
    };
    /// In the order of time; never two at once.
    std::vector<Standing> standing;
    /// The last comment that came in from the side.
    FlyingText last{.start = -1e9, .end = -1e9, .speed = 1};
    double lastWidth = 0;

    bool hasPlaceToStand(double time) const { return standing.empty() || standing.back().end <= time; }

    /// The one before has come in whole and is not caught up with, and nobody stands where this one passes.
    bool takes(const FlyingText& text, double width, double areaWidth) const {
        if (last.speed * (text.start - last.start) < lastWidth + gap ||
            text.start + (areaWidth - gap) / text.speed < last.end)
            return false;
        for (auto it = std::ranges::upper_bound(standing, text.start, {}, &Standing::end);
             it != standing.end() && it->start < text.end; ++it) {
            const double arrives = text.start + ((areaWidth - it->width) / 2 - gap) / text.speed;
            const double isPast = text.start + ((areaWidth + it->width) / 2 + width + gap) / text.speed;
            if (it->start < isPast && it->end > arrives)
                return false;
        }
        return true;
    }
};

} // namespace

std::vector<FlyingText> layOutComments(const std::vector<DanmakuComment>& comments,
                                       const DanmakuArrangement& arrangement,
                                       const std::function<double(const QString&, double size)>& widthOf) {
    std::vector<FlyingText> texts;
    const double areaWidth = arrangement.area.width();
    if (areaWidth <= 0 || arrangement.area.height() <= 0)
        return texts;
    const double lineStep = arrangement.fontSize * fontHeight * arrangement.lineHeight;
    std::vector<Lane> lanes(std::max(1, int(arrangement.area.height() / lineStep)));
    const int used =
        std::clamp(int(arrangement.area.height() * arrangement.share / lineStep), 1, int(lanes.size()));
    // Those at the top and those at the bottom leave half of these to the others, or in a lively scene
    // nothing would move. Below them there is room for the bottom ones alone.
    const int unused = int(lanes.size()) - used;
    const int forStanding = std::max(1, std::min(used / 2, (used / 2 + unused) / 2));
    // Comments that stand are read at once and need less time.
    const double standing = std::max(4.0, arrangement.duration / 2);

    const auto begin = [&](const DanmakuComment& comment) {
        return FlyingText{.text = comment.text,
                          .colour = comment.colour,
                          .size = arrangement.fontSize * std::clamp(comment.fontSize / 25.0, 0.75, 1.2),
                          .start = comment.time};
    };
    const auto place = [&](FlyingText text, int lane) {
        // On whole pixels, or the letters are blurred.
        text.y = std::round(lane * lineStep);
        texts.push_back(std::move(text));
    };

    texts.reserve(comments.size());
    for (const DanmakuComment& comment : comments) {
        if (comment.place == DanmakuComment::moving)
            continue;
        FlyingText text = begin(comment);
        text.end = text.start + standing;
        for (int distance = 0; distance < forStanding; ++distance) {
            const int lane =
                comment.place == DanmakuComment::top ? distance : int(lanes.size()) - 1 - distance;
            if (!lanes[lane].hasPlaceToStand(text.start))
                continue;
            lanes[lane].standing.push_back({text.start, text.end, widthOf(text.text, text.size)});
            place(std::move(text), lane);
            break;
        }
    }
    for (const DanmakuComment& comment : comments) {
        if (comment.place != DanmakuComment::moving)
            continue;
        FlyingText text = begin(comment);
        const double width = widthOf(text.text, text.size);
        text.speed = (areaWidth + width) / arrangement.duration;
        text.end = text.start + arrangement.duration;
        const auto end = lanes.begin() + used;
        const auto lane = std::find_if(lanes.begin(), end, [&](const Lane& candidate) {
            return candidate.takes(text, width, areaWidth);
        });
        if (lane == end)
            continue;
        lane->last = text;
        lane->lastWidth = width;
        place(std::move(text), int(lane - lanes.begin()));
    }
    std::ranges::stable_sort(texts, {}, &FlyingText::start);
    return texts;
}
