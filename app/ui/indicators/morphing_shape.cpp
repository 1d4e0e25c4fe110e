/*
 * Draws one of seven rounded shapes, or a mix of two neighbours, as a single filled outline. The
 * shapes are turned once, on first use, into 240 distances from the middle, and that table is
 * shared by all items. On each redraw figures() picks two neighbours by progress, eases the step
 * between them and mixes their distances direction by direction. OutlineItem draws the result, so
 * a change of progress or colour only has to ask for an update.
 */
#include "app/ui/indicators/morphing_shape.h"

#include "app/ui/layout/rounded_polygon.h"

#include <QEasingCurve>
#include <QTransform>

#include <array>
#include <cmath>
#include <numbers>

namespace {

/// A shape as its distance from the middle in each of so many directions: two of them mix without a seam.
constexpr int directions = 240;
using Radii = std::array<double, directions>;

QPointF unitVector(int index) {
    const double angle = 2 * std::numbers::pi * index / directions;
    return {std::cos(angle), std::sin(angle)};
}

double cross(QPointF a, QPointF b) { return a.x() * b.y() - a.y() * b.x(); }

// Sends a ray from the middle of the unit square in each direction and keeps the farthest crossing
// with the outline. Where an outline folds back, only its outermost part survives.
Radii radiiOf(const QPolygonF& outline) {
    Radii radii{};
    for (int i = 0; i < directions; ++i) {
        const QPointF ray = unitVector(i);
        for (qsizetype k = 0; k < outline.size(); ++k) {
            const QPointF from = outline[k] - QPointF(0.5, 0.5);
            const QPointF edge = outline[(k + 1) % outline.size()] - outline[k];
            // Solves ray * t = from + edge * along by taking the cross product with the ray, which
            // removes t. An edge parallel to the ray gets -1 and so fails the range check below.
            const double slope = cross(ray, edge);
            const double along = slope == 0 ? -1 : cross(ray, from) / -slope;
            if (along >= 0 && along <= 1)
                radii[size_t(i)] = std::max(radii[size_t(i)], QPointF::dotProduct(ray, from + edge * along));
        }
    }
    return radii;
}

const std::array<Radii, 7>& shapes() {
    static const std::array<Radii, 7> all = [] {
        QPolygonF ellipse;
        for (int i = 0; i < directions; ++i)
            ellipse << QTransform().rotate(-45).scale(1, 0.64).map(unitVector(i));
        // Half of a pill that lies across the square: three corners and their mirror images.
        const std::vector<RoundedCorner> pill{{{0.961, 0.039}, 0.426},
                                              {{1.001, 0.428}, 0},
                                              {{1, 0.609}, 1},
                                              {{0.609, 1}, 1},
                                              {{0.428, 1.001}, 0}};
        return std::array{
            radiiOf(roundedPolygon(repeatedCorners({{{0.193, 0.277}, 0.053}, {{0.176, 0.055}, 0.053}}, 10))),
            radiiOf(roundedPolygon(starCorners(9, 0.8, 0.5, -90))),
            radiiOf(roundedPolygon(repeatedCorners(pill, 2))),
            radiiOf(roundedPolygon(starCorners(8, 0.8, 0.15))),
            radiiOf(roundedPolygon(repeatedCorners({{{1.237, 1.236}, 0.258}, {{0.5, 0.918}, 0.233}}, 4))),
            radiiOf(fitToUnitSquare(ellipse)),
            radiiOf(roundedPolygon(starCorners(7, 0.75, 0.5, -90)))};
    }();
    return all;
}

/// A quick change, then rest until the next one.
double morphProgress(double slot) {
    static const QEasingCurve curve = [] {
        QEasingCurve result(QEasingCurve::BezierSpline);
        result.addCubicBezierSegment({0.05, 0}, {0.133333, 0.06}, {0.166666, 0.4});
        result.addCubicBezierSegment({0.208333, 0.82}, {0.25, 1}, {1, 1});
        return result;
    }();
    return curve.valueForProgress(slot);
}

} // namespace

MorphingShape::MorphingShape(QQuickItem* parent)
    : OutlineItem(parent) {
    connect(this, &MorphingShape::progressChanged, this, &QQuickItem::update);
    connect(this, &MorphingShape::colorChanged, this, &QQuickItem::update);
}

// At progress 0.5, `at` is 3.5: shape 3 is on its way to shape 4. At 1 it is 7, which wraps to
// shape 0 with nothing mixed in. A side of 100 gives a scale of 70.7, and no distance in a unit
// square exceeds 0.707, so the points stay within 50 of the middle.
std::vector<OutlineItem::Figure> MorphingShape::figures() const {
    const double at = progress_ * double(shapes().size());
    const size_t index = size_t(at) % shapes().size();
    const Radii& from = shapes()[index];
    const Radii& to = shapes()[(index + 1) % shapes().size()];
    const double mix = morphProgress(at - std::floor(at));

    // However it turns, it stays inside its square.
    const double scale = std::min(width(), height()) / std::numbers::sqrt2;
    const QPointF middle(width() / 2, height() / 2);
    Outline outline;
    for (int i = 0; i < directions; ++i)
        outline.points.push_back(middle +
                                 unitVector(i) * scale * std::lerp(from[size_t(i)], to[size_t(i)], mix));
    // The line between both neighbours of a point gives the direction of the edge. The points run
    // clockwise on screen, so (y, -x) of it points outwards.
    for (size_t i = 0; i < directions; ++i) {
        const QPointF along =
            outline.points[(i + 1) % directions] - outline.points[(i + directions - 1) % directions];
        outline.normals.push_back(QPointF(along.y(), -along.x()) / std::hypot(along.x(), along.y()));
    }
    return {{{std::move(outline), color_, {}}}};
}
