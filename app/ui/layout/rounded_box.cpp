#include "app/ui/layout/rounded_box.h"

#include <numbers>

RoundedBox::RoundedBox(QQuickItem* parent)
    : OutlineItem(parent) {
    connect(this, &RoundedBox::changed, this, &QQuickItem::update);
}

void RoundedBox::setRadius(double radius) {
    topLeft_ = topRight_ = bottomLeft_ = bottomRight_ = radius;
    emit changed();
}

std::vector<OutlineItem::Figure> RoundedBox::figures() const {
    Figure figure;
    if (borderWidth_ > 0 && borderColor_.alpha() > 0)
        figure.push_back({outline(0), borderColor_, {}});
    if (figure.empty() || color_.alpha() > 0)
        figure.push_back({outline(figure.empty() ? 0 : borderWidth_), color_, endColor_});
    else
        figure.push_back({outline(borderWidth_), Qt::transparent, {}});
    return {figure};
}

Outline RoundedBox::outline(double inset) const {
    const double fit =
        std::min({1.0, width() / std::max({topLeft_ + topRight_, bottomLeft_ + bottomRight_, 1.0}),
                  height() / std::max({topLeft_ + bottomLeft_, topRight_ + bottomRight_, 1.0})});
    const double largest = fit * std::max({topLeft_, topRight_, bottomLeft_, bottomRight_});
    const int steps = std::clamp(int(std::sqrt(largest) * 2), 2, 24);

    struct Corner {
        QPointF at;
        QPointF inwards;
        double radius;
    };
    // From the right of the bottom edge on, the way the angle grows on screen.
    const Corner corners[] = {{{width(), height()}, {-1, -1}, bottomRight_},
                              {{0, height()}, {1, -1}, bottomLeft_},
                              {{0, 0}, {1, 1}, topLeft_},
                              {{width(), 0}, {-1, 1}, topRight_}};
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
