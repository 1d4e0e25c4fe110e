#pragma once

#include "app/ui/layout/outline_item.h"

/// How round each corner of a box is. Radii that do not fit shrink together, so a large one makes a pill.
struct CornerRadii {
    double topLeft = 0;
    double topRight = 0;
    double bottomLeft = 0;
    double bottomRight = 0;
};

/// The edge of such a box, so far inside. Edges of one box have as many points whatever the inset.
Outline roundedOutline(const QRectF& box, const CornerRadii& radii, double inset);
