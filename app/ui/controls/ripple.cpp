/*
 * Builds the ripple as a polygon of 72 points around the press, each at the ripple's reach or at
 * the item's edge, whichever is nearer.
 */
#include "app/ui/controls/ripple.h"

#include <numbers>

Ripple::Ripple(QQuickItem* parent)
    : OutlineItem(parent) {
    connect(this, &Ripple::changed, this, &QQuickItem::update);
}

std::vector<OutlineItem::Figure> Ripple::figures() const {
    if (progress_ <= 0)
        return {};
    // The inner max keeps the bounds in order where an item is narrower than 2, as clamp requires.
    const QPointF origin(std::clamp(origin_.x(), 1.0, std::max(1.0, width() - 1)),
                         std::clamp(origin_.y(), 1.0, std::max(1.0, height() - 1)));
    // No point of the item is farther away than the diagonal, so at 1 only the edge limits the
    // ripple.
    const double reach = progress_ * std::hypot(width(), height());
    constexpr int steps = 72;
    Outline outline;
    for (int step = 0; step < steps; ++step) {
        const double angle = 2 * std::numbers::pi * step / steps;
        const QPointF direction(std::cos(angle), std::sin(angle));
        outline.points.push_back(origin + direction * std::min(reach, distanceToEdge(origin, direction)));
        outline.normals.push_back(direction);
    }
    return {{{outline, color_, {}}}};
}

/// Halving finds the edge of the rounded box: it is convex, and the start lies inside.
double Ripple::distanceToEdge(const QPointF& from, const QPointF& direction) const {
    const double corner = std::min({radius_, width() / 2, height() / 2});
    const auto isInside = [&](const QPointF& point) {
        if (point.x() < 0 || point.y() < 0 || point.x() > width() || point.y() > height())
            return false;
        // Both are above 0 only in a corner's square, where the circle decides. With a corner of
        // 10, the point (2, 2) gives 8 and 8, and 11.3 is outside.
        const double x = std::max({corner - point.x(), point.x() - (width() - corner), 0.0});
        const double y = std::max({corner - point.y(), point.y() - (height() - corner), 0.0});
        return std::hypot(x, y) <= corner || x == 0 || y == 0;
    };
    double inside = 0;
    double outside = std::hypot(width(), height());
    // Twelve halvings narrow a diagonal of 400 down to about 0.1.
    for (int step = 0; step < 12; ++step) {
        const double middle = (inside + outside) / 2;
        (isInside(from + direction * middle) ? inside : outside) = middle;
    }
    return inside;
}
