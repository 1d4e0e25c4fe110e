/*
 * Fills the item with a four-lobed outline, computed once in a unit square and scaled to the item
 * on each redraw; OutlineItem draws it.
 */
#include "app/ui/layout/lobed_shape.h"

#include "app/ui/layout/rounded_polygon.h"

#include <QTransform>

LobedShape::LobedShape(QQuickItem* parent)
    : OutlineItem(parent) {
    connect(this, &LobedShape::colorChanged, this, &QQuickItem::update);
}

std::vector<OutlineItem::Figure> LobedShape::figures() const {
    static const QPolygonF unitShape =
        roundedPolygon(repeatedCorners({{{1.237, 1.236}, 0.258}, {{0.5, 0.918}, 0.233}}, 4));
    const QPolygonF shape = QTransform::fromScale(width(), height()).map(unitShape);
    Outline outline;
    for (int i = 0; i < shape.size(); ++i) {
        // Taken after scaling, since in an item that is not square the normals of the unit shape
        // would be tilted.
        const QPointF along = shape[(i + 1) % shape.size()] - shape[(i + shape.size() - 1) % shape.size()];
        outline.points.push_back(shape[i]);
        outline.normals.push_back(QPointF(along.y(), -along.x()) / std::hypot(along.x(), along.y()));
    }
    return {{{outline, color_, {}}}};
}
