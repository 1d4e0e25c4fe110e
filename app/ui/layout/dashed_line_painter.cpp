/*
 * Builds a row or column of separate thin rectangles, each a figure of its own, which OutlineItem
 * draws.
 */
#include "app/ui/layout/dashed_line_painter.h"

namespace {

// The normals are diagonals and not of unit length, so that an offset of half a pixel moves both
// edges at a corner by half a pixel.
Outline rectangle(const QRectF& area) {
    return {{area.topLeft(), area.topRight(), area.bottomRight(), area.bottomLeft()},
            {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}}};
}

} // namespace

DashedLinePainter::DashedLinePainter(QQuickItem* parent)
    : OutlineItem(parent) {
    connect(this, &DashedLinePainter::changed, this, &QQuickItem::update);
    setImplicitSize(1, 1);
}

std::vector<OutlineItem::Figure> DashedLinePainter::figures() const {
    std::vector<Figure> dashes;
    const auto add = [&](const QRectF& area) { dashes.push_back({{rectangle(area), color_, {}}}); };
    // The line lies on whole pixels, so that it stays as thin as it is.
    if (isVertical_) {
        // A width of 10 puts the line at 4. Dashes start every 7 and the last is cut: a height of
        // 10 gives lengths 4 and 3.
        const double x = std::floor((width() - 1) / 2);
        for (double y = 0; y < height(); y += 7)
            add({x, y, 1, std::min(4.0, height() - y)});
    } else {
        const double y = std::floor((height() - 1) / 2);
        for (double x = 0; x < width(); x += 6)
            add({x, y, 3, 1});
    }
    return dashes;
}
