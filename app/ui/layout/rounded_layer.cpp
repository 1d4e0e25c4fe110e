/*
 * Shows the texture of another item, cut to the outline that RoundedBox computes. It replaces the
 * drawing of OutlineItem, so figures() plays no part; without a texture or a size it shows
 * nothing.
 */
#include "app/ui/layout/rounded_layer.h"

#include "app/ui/layout/rounded_texture_node.h"

#include <QQuickWindow>
#include <QSGImageNode>
#include <QSGTextureProvider>

QSGNode* RoundedLayer::updatePaintNode(QSGNode* old, UpdatePaintNodeData*) {
    QSGTexture* texture =
        source_ && source_->textureProvider() ? source_->textureProvider()->texture() : nullptr;
    if (!texture || size().isEmpty()) {
        delete old;
        return nullptr;
    }
    // The graphics API also decides the type of the old node, so each branch casts to the type it
    // creates itself.
    if (window()->rendererInterface()->graphicsApi() == QSGRendererInterface::Software) {
        // Without a graphics card the corners stay as they are.
        auto* node = old ? static_cast<QSGImageNode*>(old) : window()->createImageNode();
        node->setTexture(texture);
        node->setRect(boundingRect());
        return node;
    }
    auto* node = old ? static_cast<RoundedTextureNode*>(old) : new RoundedTextureNode;
    node->set(texture, outline(0), size(), 1 / window()->effectiveDevicePixelRatio());
    return node;
}
