/*
 * Paints up to two arcs, the track below the value, and again after each change of a property.
 */
#include "app/ui/controls/progress_arc.h"

#include <QPainter>

#include <algorithm>

ProgressArc::ProgressArc(QQuickItem* parent)
    : QQuickPaintedItem(parent) {
    setAntialiasing(true);
    connect(this, &ProgressArc::changed, this, [this] { update(); });
}

void ProgressArc::paint(QPainter* painter) {
    const double inset = thickness_ / 2 + 0.5;
    const QRectF ring = boundingRect().adjusted(inset, inset, -inset, -inset);
    const auto draw = [&](const QColor& color, double from, double length) {
        painter->setPen(QPen(color, thickness_, Qt::SolidLine, Qt::RoundCap));
        // Qt counts sixteenths of a degree, counterclockwise from three o'clock: 1440 is the top,
        // and the minus turns clockwise. A value of 0.5 spans -2880.
        painter->drawArc(ring, int((0.25 - from) * 360 * 16), int(-length * 360 * 16));
    };
    if (trackColor_.alpha() > 0)
        draw(trackColor_, 0, 1);
    if (value_ > 0)
        draw(color_, 0, std::min(value_, 1.0));
}
