/*
 * Approximates a blurred shadow by a single figure of nested, increasingly opaque boxes, computed
 * anew from the properties.
 */
#include "app/ui/overlays/shadow_painter.h"

#include "app/ui/layout/rounded_outline.h"

ShadowPainter::ShadowPainter(QQuickItem* parent)
    : OutlineItem(parent) {
    connect(this, &ShadowPainter::changed, this, &QQuickItem::update);
}

/// Boxes that lie inside each other, the outermost the faintest.
std::vector<OutlineItem::Figure> ShadowPainter::figures() const {
    const int steps = std::max(6, int(std::round(blur_ / 2)));
    const double reach = 0.7 * blur_;
    // With blur 10 and drop 2 the reach is 7, so the box grows by 7 to the left and right, 5 at
    // the top and 9 at the bottom.
    const QRectF outermost = boundingRect().adjusted(-reach, drop_ - reach, reach, drop_ + reach);
    const double radius = radius_ + reach;
    QColor shade = color_;
    double light = 1;
    Figure figure;
    for (int step = 0; step < steps; ++step) {
        // The weights 2 * (step + 1) / (steps * (steps + 1)) add up to 1. With 6 steps and
        // strength 0.2 the alpha rises from about 0.01 to about 0.18.
        light *= 1 - strength_ * 2 * (step + 1) / (steps * (steps + 1));
        shade.setAlphaF(float(1 - light));
        figure.push_back(
            {roundedOutline(outermost, {radius, radius, radius, radius}, blur_ * step / steps), shade, {}});
    }
    return {figure};
}
