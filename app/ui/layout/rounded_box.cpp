/*
 * Describes a box as a border layer with the filling inside it, or as the filling alone where no
 * border shows; OutlineItem draws the layers.
 */
#include "app/ui/layout/rounded_box.h"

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
    // Inside a border even a transparent filling needs a layer, because the last layer fills the
    // middle: without it the border colour would cover the whole box.
    if (figure.empty() || color_.alpha() > 0)
        figure.push_back({outline(figure.empty() ? 0 : borderWidth_), color_, endColor_});
    else
        figure.push_back({outline(borderWidth_), Qt::transparent, {}});
    return {figure};
}

Outline RoundedBox::outline(double inset) const {
    return roundedOutline(boundingRect(), {topLeft_, topRight_, bottomLeft_, bottomRight_}, inset);
}
