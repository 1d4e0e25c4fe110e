/*
 * Turns the figures of a subclass into scene graph nodes. With a graphics card, Mesh makes
 * coloured triangles of them, where thin rings that fade or change colour over one device pixel
 * smooth the edges. With the software renderer, PaintedFigures paints the same layers with
 * QPainter. updatePaintNode() chooses between the two and asks figures() anew each time the item
 * has a size, so a subclass only has to call update() when something changes.
 */
#include "app/ui/layout/outline_item.h"

#include <QPainter>
#include <QPainterPath>
#include <QQuickWindow>
#include <QSGGeometryNode>
#include <QSGRenderNode>
#include <QSGRendererInterface>
#include <QSGVertexColorMaterial>

namespace {

using Figure = OutlineItem::Figure;
using Layer = OutlineItem::Layer;

// Projects the point onto the diagonal from the top left corner: in an item of 100 by 50, the
// point (100, 0) is 10000 / 12500 = 0.8 of the way. The clamp serves points outside the item, such
// as the outer ring of a smoothed edge.
QColor colourAt(const Layer& layer, const QPointF& point, const QSizeF& size) {
    if (!layer.endColour.isValid())
        return layer.colour;
    const double length = size.width() * size.width() + size.height() * size.height();
    const double progress =
        std::clamp((point.x() * size.width() + point.y() * size.height()) / length, 0.0, 1.0);
    const auto mixed = [progress](float from, float to) { return float(from + (to - from) * progress); };
    return QColor::fromRgbF(mixed(layer.colour.redF(), layer.endColour.redF()),
                            mixed(layer.colour.greenF(), layer.endColour.greenF()),
                            mixed(layer.colour.blueF(), layer.endColour.blueF()),
                            mixed(layer.colour.alphaF(), layer.endColour.alphaF()));
}

/// Gathers vertices and triangles of one node.
class Mesh {
public:
    explicit Mesh(QSizeF size, double pixel)
        : size_(size)
        , halfPixel_(pixel / 2) {}

    // Two layers make four rings: the first outline half a pixel outside, transparent, then half a
    // pixel inside in the first colour; the second outline half a pixel outside, still in the
    // first colour, then half a pixel inside in the second. Each ring is joined to the one added
    // just before it, so the order matters.
    void add(const Figure& figure) {
        if (figure.empty() || figure.front().outline.points.empty())
            return;
        addRing(figure.front(), halfPixel_, 0);
        for (size_t i = 0; i < figure.size(); ++i) {
            if (i > 0)
                joinRing(figure[i - 1], figure[i].outline, halfPixel_);
            joinRing(figure[i], figure[i].outline, -halfPixel_);
        }
        fillInside(figure.back());
    }

    // Indices are 16 bits wide, so all figures of an item together have to stay within 65536
    // vertices.
    std::unique_ptr<QSGGeometry> geometry() const {
        auto result = std::make_unique<QSGGeometry>(QSGGeometry::defaultAttributes_ColoredPoint2D(),
                                                    int(vertices_.size()), int(indices_.size()));
        result->setDrawingMode(QSGGeometry::DrawTriangles);
        std::copy(vertices_.begin(), vertices_.end(), result->vertexDataAsColoredPoint2D());
        std::copy(indices_.begin(), indices_.end(), result->indexDataAsUShort());
        return result;
    }

private:
    void addVertex(const Layer& layer, const QPointF& point, double opacity) {
        const QColor colour = colourAt(layer, point, size_);
        // The material expects colours already multiplied by their alpha: red 200 at alpha 0.5 is
        // stored as 100.
        const double alpha = colour.alphaF() * opacity;
        QSGGeometry::ColoredPoint2D vertex;
        vertex.set(float(point.x()), float(point.y()), uchar(colour.red() * alpha + 0.5),
                   uchar(colour.green() * alpha + 0.5), uchar(colour.blue() * alpha + 0.5),
                   uchar(255 * alpha + 0.5));
        vertices_.push_back(vertex);
    }
    void addRing(const Layer& layer, const Outline& outline, double outwards, double opacity) {
        for (size_t i = 0; i < outline.points.size(); ++i)
            addVertex(layer, outline.points[i] + outline.normals[i] * outwards, opacity);
    }
    void addRing(const Layer& layer, double outwards, double opacity) {
        addRing(layer, layer.outline, outwards, opacity);
    }
    /// A further ring in the layer's colour, joined to the one before it.
    void joinRing(const Layer& layer, const Outline& outline, double outwards) {
        const auto count = quint16(outline.points.size());
        const auto inner = quint16(vertices_.size());
        // The ring before is the last `count` vertices, so both outlines need equally many points.
        // With 4 points, outer 0 and inner 4, the last step gives the triangles 3, 0, 7 and 7, 0,
        // 4, which close the ring.
        const auto outer = quint16(inner - count);
        addRing(layer, outline, outwards, 1);
        for (quint16 i = 0; i < count; ++i) {
            const quint16 next = (i + 1) % count;
            for (int index : {outer + i, outer + next, inner + i, inner + i, outer + next, inner + next})
                indices_.push_back(quint16(index));
        }
    }
    void fillInside(const Layer& layer) {
        const auto count = quint16(layer.outline.points.size());
        // Taken before the centre is added, so ring + count is the index of the centre. The fan
        // fills the shape correctly only if the mean of the points sees the whole outline.
        const auto ring = quint16(vertices_.size() - count);
        QPointF centre;
        for (const QPointF& point : layer.outline.points)
            centre += point / count;
        addVertex(layer, centre, 1);
        for (quint16 i = 0; i < count; ++i)
            for (int index : {ring + i, ring + (i + 1) % count, ring + count})
                indices_.push_back(quint16(index));
    }

    QSizeF size_;
    double halfPixel_;
    std::vector<QSGGeometry::ColoredPoint2D> vertices_;
    std::vector<quint16> indices_;
};

/// The same picture where no graphics card draws.
class PaintedFigures : public QSGRenderNode {
public:
    void set(std::vector<Figure> figures, QSizeF size) {
        figures_ = std::move(figures);
        size_ = size;
        // Dashes and shadows reach beyond their item.
        area_ = {};
        for (const Figure& figure : figures_)
            if (!figure.empty())
                area_ |= polygon(figure.front()).boundingRect().adjusted(-1, -1, 1, 1);
        markDirty(DirtyMaterial);
    }
    StateFlags changedStates() const override { return {}; }
    RenderingFlags flags() const override { return BoundedRectRendering; }
    QRectF rect() const override { return area_; }

    void render(const RenderState* state) override {
        const QSGRendererInterface* renderer = window_->rendererInterface();
        auto* painter =
            static_cast<QPainter*>(renderer->getResource(window_, QSGRendererInterface::PainterResource));
        // The clip region is set before the item's transform, since the painter reads it in the
        // coordinates of that moment.
        if (state->clipRegion())
            painter->setClipRegion(*state->clipRegion());
        painter->setTransform(matrix()->toTransform());
        painter->setOpacity(inheritedOpacity());
        painter->setRenderHint(QPainter::Antialiasing);
        painter->setPen(Qt::NoPen);
        for (const Figure& figure : figures_)
            for (size_t i = 0; i < figure.size(); ++i)
                paint(*painter, figure[i], i + 1 < figure.size() ? &figure[i + 1] : nullptr);
    }

    QQuickWindow* window_ = nullptr;

private:
    static QPolygonF polygon(const Layer& layer) {
        return QList<QPointF>(layer.outline.points.begin(), layer.outline.points.end());
    }
    void paint(QPainter& painter, const Layer& layer, const Layer* inside) {
        // The path fills by the odd-even rule, so the area of the next layer is left out and this
        // one does not shine through a translucent filling.
        QPainterPath path;
        path.addPolygon(polygon(layer));
        if (inside)
            path.addPolygon(polygon(*inside));
        QLinearGradient gradient({0, 0}, {size_.width(), size_.height()});
        gradient.setColorAt(0, layer.colour);
        gradient.setColorAt(1, layer.endColour.isValid() ? layer.endColour : layer.colour);
        painter.fillPath(path, layer.endColour.isValid() ? QBrush(gradient) : QBrush(layer.colour));
    }

    std::vector<Figure> figures_;
    QSizeF size_;
    QRectF area_;
};

} // namespace

OutlineItem::OutlineItem(QQuickItem* parent)
    : QQuickItem(parent) {
    setFlag(ItemHasContents);
}

QSGNode* OutlineItem::updatePaintNode(QSGNode* old, UpdatePaintNodeData*) {
    if (width() <= 0 || height() <= 0) {
        delete old;
        return nullptr;
    }
    // The casts of the old node rely on the window keeping its graphics API, which decides the
    // type that was created.
    if (window()->rendererInterface()->graphicsApi() == QSGRendererInterface::Software) {
        auto* node = old ? static_cast<PaintedFigures*>(old) : new PaintedFigures;
        node->window_ = window();
        node->set(figures(), size());
        return node;
    }
    auto* node = static_cast<QSGGeometryNode*>(old);
    if (!node) {
        node = new QSGGeometryNode;
        node->setMaterial(new QSGVertexColorMaterial);
        // As the node owns its geometry, setGeometry() deletes the former one, and release() hands
        // over the new one.
        node->setFlags(QSGNode::OwnsMaterial | QSGNode::OwnsGeometry);
    }
    Mesh mesh(size(), 1 / window()->effectiveDevicePixelRatio());
    for (const Figure& figure : figures())
        mesh.add(figure);
    node->setGeometry(mesh.geometry().release());
    node->markDirty(QSGNode::DirtyGeometry);
    return node;
}

void OutlineItem::geometryChange(const QRectF& now, const QRectF& before) {
    QQuickItem::geometryChange(now, before);
    // The points are relative to the item, so a mere move needs no new ones.
    if (now.size() != before.size())
        update();
}
