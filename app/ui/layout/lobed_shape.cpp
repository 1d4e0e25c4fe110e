#include "app/ui/layout/lobed_shape.h"

#include <QLineF>
#include <QPolygonF>
#include <QTransform>

#include <numbers>

namespace {

struct Vertex {
    QPointF at;
    double rounding;
};

/// A polygon of two corners that repeat four times around the centre of the unit square.
std::vector<Vertex> vertices() {
    const Vertex repeated[] = {{{1.237, 1.236}, 0.258}, {{0.5, 0.918}, 0.233}};
    std::vector<Vertex> result;
    for (int turn = 0; turn < 4; ++turn) {
        const QTransform rotation = QTransform().translate(0.5, 0.5).rotate(90 * turn).translate(-0.5, -0.5);
        for (const Vertex& vertex : repeated)
            result.push_back({rotation.map(vertex.at), vertex.rounding});
    }
    return result;
}

/// The arc that replaces a corner; it touches both edges.
void addArc(QPolygonF& polygon, const Vertex& corner, QPointF before, QPointF after) {
    const QLineF back = QLineF(corner.at, before).unitVector();
    const QLineF on = QLineF(corner.at, after).unitVector();
    const QPointF toBefore = back.p2() - back.p1();
    const QPointF toAfter = on.p2() - on.p1();
    const double half = std::acos(QPointF::dotProduct(toBefore, toAfter)) / 2;
    const QPointF middle = toBefore + toAfter;
    const QPointF centre =
        corner.at + middle / std::hypot(middle.x(), middle.y()) * corner.rounding / std::sin(half);
    const double cut = corner.rounding / std::tan(half);
    const QLineF start(centre, corner.at + toBefore * cut);
    const double sweep = start.angleTo(QLineF(centre, corner.at + toAfter * cut));
    const double shortWay = sweep > 180 ? sweep - 360 : sweep;
    constexpr int steps = 14;
    for (int step = 0; step <= steps; ++step) {
        QLineF radius = start;
        radius.setAngle(start.angle() + shortWay * step / steps);
        polygon << radius.p2();
    }
}

/// Around the unit square, which it touches on all sides.
const QPolygonF& unitShape() {
    static const QPolygonF shape = [] {
        const std::vector<Vertex> corners = vertices();
        QPolygonF polygon;
        for (size_t i = 0; i < corners.size(); ++i)
            addArc(polygon, corners[i], corners[(i + corners.size() - 1) % corners.size()].at,
                   corners[(i + 1) % corners.size()].at);
        const QRectF bounds = polygon.boundingRect();
        return QTransform()
            .scale(1 / bounds.width(), 1 / bounds.height())
            .translate(-bounds.x(), -bounds.y())
            .map(polygon);
    }();
    return shape;
}

} // namespace

LobedShape::LobedShape(QQuickItem* parent)
    : OutlineItem(parent) {
    connect(this, &LobedShape::colorChanged, this, &QQuickItem::update);
}

std::vector<OutlineItem::Figure> LobedShape::figures() const {
    const QPolygonF shape = QTransform::fromScale(width(), height()).map(unitShape());
    Outline outline;
    for (int i = 0; i < shape.size(); ++i) {
        const QPointF along = shape[(i + 1) % shape.size()] - shape[(i + shape.size() - 1) % shape.size()];
        outline.points.push_back(shape[i]);
        outline.normals.push_back(QPointF(along.y(), -along.x()) / std::hypot(along.x(), along.y()));
    }
    return {{{outline, color_, {}}}};
}
