#pragma once

#include "app/ui/layout/rounded_outline.h"

#include <QSGGeometryNode>
#include <QSGTexture>
#include <QtQuick/private/qsgdefaultinternalimagenode_p.h>

/// Draws a texture over an item, cut off at its outline with soft edges. The texture stays its owner's.
class RoundedTextureNode : public QSGGeometryNode {
public:
    RoundedTextureNode();

    /// `pixel` is the size of one on the screen, in the units of the item.
    void set(QSGTexture* texture, const Outline& outline, QSizeF size, double pixel);

protected:
    /// The layer of an item draws its picture anew when the item has changed.
    void preprocess() override;

private:
    QSGSmoothTextureMaterial material_;
};
