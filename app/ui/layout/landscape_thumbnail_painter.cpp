/*
 * Paints a sky, a sun and two hills from back to front, all in proportion to the given size.
 */
#include "app/ui/layout/landscape_thumbnail_painter.h"

#include <QPainter>
#include <QPainterPath>

LandscapeThumbnailPainter::LandscapeThumbnailPainter(QQuickItem* parent)
    : QQuickPaintedItem(parent) {
    setAntialiasing(true);
    connect(this, &LandscapeThumbnailPainter::paletteChanged, this, [this] { update(); });
}

void LandscapeThumbnailPainter::drawScene(QPainter& painter, QSizeF size) const {
    // Places are parts of the width, and 54ths of the height.
    const auto at = [&](double x, double y) { return QPointF(x * size.width(), y / 54 * size.height()); };
    // Two quadratic curves from the left edge to the right, closed along the bottom. They meet
    // without a kink because curve[1] is the midpoint of the control points curve[0] and curve[2]:
    // (0.5, 36) between (0.25, 24) and (0.75, 48).
    const auto drawHill = [&](const QColor& colour, double left, std::array<QPointF, 4> curve) {
        QPainterPath hill(at(0, left));
        hill.quadTo(curve[0], curve[1]);
        hill.quadTo(curve[2], curve[3]);
        hill.lineTo(at(1, 54));
        hill.lineTo(at(0, 54));
        hill.closeSubpath();
        painter.fillPath(hill, colour);
    };
    painter.fillRect(QRectF({}, size), sky_);
    // Both radii come from the height, so the sun stays round whatever the width.
    const double radius = 7 * size.height() / 54;
    QPainterPath disc;
    disc.addEllipse(at(0.72, 17), radius, radius);
    painter.fillPath(disc, sun_);
    drawHill(farHill_, 38, {at(0.25, 24), at(0.5, 36), at(0.75, 48), at(1, 32)});
    drawHill(nearHill_, 47, {at(0.3, 35), at(0.6, 45), at(0.9, 55), at(1, 43)});
}
