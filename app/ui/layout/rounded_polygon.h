#pragma once

#include <QPointF>
#include <QPolygonF>

#include <vector>

/// A corner of a polygon and the radius of the arc that replaces it. An arc that has too little room gets
/// as much as there is.
struct RoundedCorner {
    QPointF at;
    double radius = 0;
};

/// The corners, turned around the middle of the unit square so many times.
std::vector<RoundedCorner> repeatedCorners(const std::vector<RoundedCorner>& corners, int times);
/// Points on a circle of radius 1 and, between them, on one of the inner radius.
std::vector<RoundedCorner> starCorners(int points, double innerRadius, double rounding, double degrees = 0);

/// The outline, in many short lines, moved and scaled to fit the unit square.
QPolygonF roundedPolygon(const std::vector<RoundedCorner>& corners);
QPolygonF fitToUnitSquare(const QPolygonF& outline);
