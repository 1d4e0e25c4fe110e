#pragma once

#include <QColor>
#include <QQuickItem>

/// A closed line around a point that sees all of it, with the outward direction at each of its points.
struct Outline {
    std::vector<QPointF> points;
    std::vector<QPointF> normals;
};

/// Draws filled outlines with soft edges: rounded boxes whose corners differ, lobed badges, dashes. Their
/// form may change in every frame, which costs a few vertices and no texture.
class OutlineItem : public QQuickItem {
    Q_OBJECT

public:
    /// Shapes that lie inside each other have the same number of points; the colour may run from a corner
    /// of the item to the opposite one.
    struct Layer {
        Outline outline;
        QColor colour;
        QColor endColour;
    };
    /// The outermost layer first.
    using Figure = std::vector<Layer>;

protected:
    explicit OutlineItem(QQuickItem* parent);

    virtual std::vector<Figure> figures() const = 0;

    QSGNode* updatePaintNode(QSGNode* old, UpdatePaintNodeData*) override;
    void geometryChange(const QRectF& now, const QRectF& before) override;
};
