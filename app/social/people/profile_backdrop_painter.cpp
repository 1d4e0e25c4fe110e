/*
 * Paints a sky gradient and over it three translucent shapes, sheen, band and shade, in that
 * order, because each is blended with what lies below. Positions are given as fractions from 0 to
 * 1, and isDark_ picks between two sets of colours and strengths.
 */
#include "app/social/people/profile_backdrop_painter.h"

#include "app/ui/media/backdrop.h"

ProfileBackdropPainter::ProfileBackdropPainter(QQuickItem* parent)
    : QQuickPaintedItem(parent) {
    // A painted item keeps its old picture when a property changes; update() schedules the next
    // paint.
    connect(this, &ProfileBackdropPainter::changed, this, [this] { update(); });
}

void ProfileBackdropPainter::paint(QPainter* painter) {
    Backdrop backdrop(*painter, boundingRect());
    const auto at = [&backdrop](double x, double y) { return backdrop.at(x, y); };
    const auto faint = &Backdrop::faint;
    const QPointF end = at(1, 1);

    const QGradientStops sky =
        isDark_ ? QGradientStops{{0, 0xFF17212B}, {0.42, 0xFF243241}, {0.72, 0xFF35414B}, {1, 0xFF463945}}
                : QGradientStops{{0, 0xFF6F8EA1}, {0.42, 0xFF9CADB4}, {0.72, 0xFFC2C7BB}, {1, 0xFFB491A0}};
    backdrop.fillAll(end, sky);

    // Runs from 0.20 on the left edge to the top right corner, down to 0.30 on the right and back
    // to 0.54 on the left; filling closes the path along the left edge.
    QPainterPath sheen(at(0, 0.20));
    sheen.cubicTo(at(0.22, 0.02), at(0.48, 0.10), at(1, 0));
    sheen.lineTo(at(1, 0.30));
    sheen.cubicTo(at(0.72, 0.42), at(0.30, 0.34), at(0, 0.54));
    const QGradientStops light{{0, faint(Qt::white, isDark_ ? 0.06 : 0.2)}, {1, faint(Qt::white, 0.02)}};
    backdrop.fill(sheen, end, light);

    QPainterPath band(at(0.58, 0));
    band.cubicTo(at(0.72, 0.18), at(0.80, 0.42), at(1, 0.54));
    band.lineTo(end);
    band.lineTo(at(0.74, 1));
    band.cubicTo(at(0.76, 0.62), at(0.62, 0.30), at(0.42, 0));
    backdrop.fill(band, faint(tint_, isDark_ ? 0.2 : 0.1));

    QPainterPath shade(at(0, 0.60));
    shade.cubicTo(at(0.30, 0.78), at(0.68, 0.62), at(1, 0.76));
    shade.lineTo(end);
    shade.lineTo(at(0, 1));
    const QGradientStops dusk{{0, faint(Qt::black, 0)}, {1, faint(Qt::black, isDark_ ? 0.28 : 0.08)}};
    backdrop.fill(shade, at(0, 1), dusk);
}
