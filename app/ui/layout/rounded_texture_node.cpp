/*
 * Builds a triangle mesh from an outline and draws a texture on it, with an edge that fades out
 * over one pixel. set() takes the texture and makes a new mesh for the given size, and
 * preprocess() lets a texture that changes by itself update before the frame is drawn. The node
 * owns its mesh but not the texture, which has to live as long as the material points to it.
 */
#include "app/ui/layout/rounded_texture_node.h"

namespace {

/// What the smooth texture material reads: a vertex with an offset, but without one for the texture, is
/// transparent. A tiny offset moves nothing.
struct Vertex {
    float x, y, u, v;
    float offsetX, offsetY, offsetU, offsetV;
};

// A geometry keeps a reference to its attribute set, so the set and its array have to outlive
// every mesh.
const QSGGeometry::AttributeSet& attributes() {
    using Attribute = QSGGeometry::Attribute;
    static const Attribute each[] = {
        Attribute::createWithAttributeType(0, 2, QSGGeometry::FloatType, QSGGeometry::PositionAttribute),
        Attribute::createWithAttributeType(1, 2, QSGGeometry::FloatType, QSGGeometry::TexCoordAttribute),
        Attribute::createWithAttributeType(2, 2, QSGGeometry::FloatType, QSGGeometry::TexCoord1Attribute),
        Attribute::createWithAttributeType(3, 2, QSGGeometry::FloatType, QSGGeometry::TexCoord2Attribute)};
    static const QSGGeometry::AttributeSet set{4, sizeof(Vertex), each};
    return set;
}

/// A transparent ring half a pixel outside the outline, an opaque one half a pixel inside, and its middle.
QSGGeometry* mesh(const Outline& outline, QSizeF size, const QRectF& texture, double pixel) {
    const int count = int(outline.points.size());
    // Each edge takes three triangles: two between the rings and one to the middle. An outline of
    // 4 points gives 9 vertices and 36 indices. The indices have 16 bits, so 2 * count must not
    // exceed 65535.
    auto* geometry = new QSGGeometry(attributes(), 2 * count + 1, 9 * count);
    geometry->setDrawingMode(QSGGeometry::DrawTriangles);
    auto* vertex = static_cast<Vertex*>(geometry->vertexData());
    const auto add = [&](const QPointF& at, bool isOpaque) {
        const float offset = isOpaque ? 0 : 1e-4f;
        *vertex++ = {float(at.x()),
                     float(at.y()),
                     float(texture.x() + texture.width() * at.x() / size.width()),
                     float(texture.y() + texture.height() * at.y() / size.height()),
                     offset,
                     offset,
                     0,
                     0};
    };
    for (const bool isOpaque : {false, true})
        for (int i = 0; i < count; ++i)
            add(outline.points[i] + outline.normals[i] * (isOpaque ? -pixel / 2 : pixel / 2), isOpaque);
    add({size.width() / 2, size.height() / 2}, true);
    quint16* index = geometry->indexDataAsUShort();
    for (int i = 0; i < count; ++i) {
        const int next = (i + 1) % count;
        // With 4 points and i = 3, next wraps to 0 and the triangles are 3 0 7, 7 0 4 and 7 4 8,
        // where 8 is the middle.
        for (const int corner :
             {i, next, count + i, count + i, next, count + next, count + i, count + next, 2 * count})
            *index++ = quint16(corner);
    }
    return geometry;
}

} // namespace

RoundedTextureNode::RoundedTextureNode() {
    material_.setFiltering(QSGTexture::Linear);
    setMaterial(&material_);
    // OwnsGeometry makes setGeometry() delete the mesh before; without UsePreprocess the scene
    // graph would not call preprocess().
    setFlags(OwnsGeometry | UsePreprocess);
}

void RoundedTextureNode::set(QSGTexture* texture, const Outline& outline, QSizeF size, double pixel) {
    material_.setTexture(texture);
    setGeometry(mesh(outline, size, texture->normalizedTextureSubRect(), pixel));
    markDirty(DirtyGeometry | DirtyMaterial);
}

void RoundedTextureNode::preprocess() {
    auto* picture = qobject_cast<QSGDynamicTexture*>(material_.texture());
    if (picture && picture->updateTexture())
        markDirty(DirtyMaterial);
}
