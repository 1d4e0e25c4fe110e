/*
 * Builds closed outlines with rounded corners. Corner lists, repeated around a middle or laid out
 * as a star, go through roundedPolygon(), which replaces corners by arcs that touch both edges.
 * The result is fitted to the unit square, so the corners may lie at any scale.
 */
#include "app/ui/layout/rounded_polygon.h"

#include <QLineF>
#include <QTransform>

#include <cmath>
#include <numbers>

namespace {

QPointF direction(QPointF from, QPointF to) {
    const QLineF line = QLineF(from, to).unitVector();
    return line.p2() - line.p1();
}

/// How far an arc of this radius reaches along both edges of its corner, for each unit of the radius.
double reach(QPointF before, QPointF corner, QPointF after) {
    // The result is 1 / tan of half the angle: 1 for a right angle, 0 for a straight line. The
    // lower limit keeps a spike from dividing by zero.
    const double cosine = QPointF::dotProduct(direction(corner, before), direction(corner, after));
    return std::sqrt((1 + cosine) / std::max(1 - cosine, 1e-9));
}

void addArc(QPolygonF& outline, QPointF before, QPointF corner, QPointF after, double cut) {
    constexpr int steps = 16;
    const QPointF toBefore = direction(corner, before);
    const QPointF toAfter = direction(corner, after);
    const QPointF middle = toBefore + toAfter;
    // Puts the centre where its projection onto each edge is `cut` from the corner. For a right
    // angle and a cut of 0.2, middle has a squared length of 2 and the centre lies 0.2 along both
    // edges.
    const double fromCorner = cut * 2 / QPointF::dotProduct(middle, middle);
    const QPointF centre = corner + middle * fromCorner;
    const QLineF start(centre, corner + toBefore * cut);
    // angleTo() counts up to 360 degrees; a turn of 270 becomes -90 below, so that the arc takes
    // the short way.
    const double turn = start.angleTo(QLineF(centre, corner + toAfter * cut));
    for (int step = 0; step <= steps; ++step) {
        QLineF radius = start;
        radius.setAngle(start.angle() + (turn > 180 ? turn - 360 : turn) * step / steps);
        outline << radius.p2();
    }
}

} // namespace

std::vector<RoundedCorner> repeatedCorners(const std::vector<RoundedCorner>& corners, int times) {
    std::vector<RoundedCorner> result;
    for (int turn = 0; turn < times; ++turn) {
        const QTransform rotation =
            QTransform().translate(0.5, 0.5).rotate(360.0 * turn / times).translate(-0.5, -0.5);
        for (const RoundedCorner& corner : corners)
            result.push_back({rotation.map(corner.at), corner.radius});
    }
    return result;
}

// Corners alternate between radius 1 and innerRadius around the origin: 9 points make 18 corners,
// 20 degrees apart. With degrees at -90 the first is at the top, as y grows downwards.
std::vector<RoundedCorner> starCorners(int points, double innerRadius, double rounding, double degrees) {
    std::vector<RoundedCorner> result;
    for (int i = 0; i < 2 * points; ++i) {
        const double angle = (degrees + 180.0 * i / points) * std::numbers::pi / 180;
        result.push_back(
            {QPointF(std::cos(angle), std::sin(angle)) * (i % 2 == 0 ? 1 : innerRadius), rounding});
    }
    return result;
}

QPolygonF roundedPolygon(const std::vector<RoundedCorner>& corners) {
    const size_t count = corners.size();
    const auto at = [&](size_t i) { return corners[i % count].at; };
    std::vector<double> wanted(count);
    for (size_t i = 0; i < count; ++i)
        wanted[i] = corners[i].radius * reach(at(i + count - 1), at(i), at(i + 1));
    // Two arcs that want more than their common edge share it in proportion.
    const auto share = [&](size_t first) {
        // On an edge of 0.4, wants of 0.6 and 0.2 get a share of 0.5, so 0.3 and 0.1.
        const double sum = wanted[first % count] + wanted[(first + 1) % count];
        return std::min(1.0, QLineF(at(first), at(first + 1)).length() / std::max(sum, 1e-9));
    };
    QPolygonF outline;
    for (size_t i = 0; i < count; ++i) {
        const double cut = wanted[i] * std::min(share(i + count - 1), share(i));
        // A corner on a straight line has no cut and stays a point; in addArc() its middle would
        // be zero, which is a divisor there.
        if (cut > 1e-6)
            addArc(outline, at(i + count - 1), at(i), at(i + 1), cut);
        else
            outline << at(i);
    }
    return fitToUnitSquare(outline);
}

QPolygonF fitToUnitSquare(const QPolygonF& outline) {
    const QRectF bounds = outline.boundingRect();
    // One scale for both directions keeps the proportions: 2 by 1 becomes 1 by 0.5, centred. The
    // outline needs some extent, since its larger side is the divisor.
    const double scale = 1 / std::max(bounds.width(), bounds.height());
    return QTransform()
        .translate(0.5, 0.5)
        .scale(scale, scale)
        .translate(-bounds.center().x(), -bounds.center().y())
        .map(outline);
}
