/*
 * Computes the edge of a box with rounded corners as points and outward normals, one arc per
 * corner; the straight edges are the gaps between the arcs.
 */
#include "app/ui/layout/rounded_outline.h"

#include <numbers>

Outline roundedOutline(const QRectF& box, const CornerRadii& radii, double inset) {
    // In a box of 100 by 40 with all radii 50, the height allows 40 / 100 = 0.4, so the radii
    // become 20 and the ends half circles. The 1.0 in the divisors avoids a division by zero for
    // sharp corners.
    const double fit = std::min(
        {1.0,
         box.width() / std::max({radii.topLeft + radii.topRight, radii.bottomLeft + radii.bottomRight, 1.0}),
         box.height() /
             std::max({radii.topLeft + radii.bottomLeft, radii.topRight + radii.bottomRight, 1.0})});
    const double largest =
        fit * std::max({radii.topLeft, radii.topRight, radii.bottomLeft, radii.bottomRight});
    // A largest radius of 20 gives 8 steps, so 9 points per corner. The inset has no part in this,
    // which lets Mesh join two edges of one box point by point.
    const int steps = std::clamp(int(std::sqrt(largest) * 2), 2, 24);

    struct Corner {
        QPointF at;
        QPointF inwards;
        double radius;
    };
    // From the right of the bottom edge on, the way the angle grows on screen.
    const Corner corners[] = {{box.bottomRight(), {-1, -1}, radii.bottomRight},
                              {box.bottomLeft(), {1, -1}, radii.bottomLeft},
                              {box.topLeft(), {1, 1}, radii.topLeft},
                              {box.topRight(), {-1, 1}, radii.topRight}};
    Outline result;
    for (int corner = 0; corner < 4; ++corner) {
        const auto& [at, inwards, wanted] = corners[corner];
        // The smoothed edge reaches half a pixel inwards, which has to fit into the corner.
        const double radius = std::max(wanted * fit, inset + 0.5);
        for (int step = 0; step <= steps; ++step) {
            const double angle = (corner + double(step) / steps) * std::numbers::pi / 2;
            const QPointF normal(std::cos(angle), std::sin(angle));
            result.normals.push_back(normal);
            result.points.push_back(at + inwards * radius + normal * (radius - inset));
        }
    }
    return result;
}
