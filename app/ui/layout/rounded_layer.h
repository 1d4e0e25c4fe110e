#pragma once

#include "app/ui/layout/rounded_box.h"

/// Cuts a picture of an item off at round corners, with soft edges:
///
///     layer.enabled: true
///     layer.effect: RoundedLayer { radius: 24 }
///
/// A layer costs memory and a pass of its own. A picture that only has to be round itself does so for nothing
/// with RemoteImage.radius.
class RoundedLayer : public RoundedBox {
    Q_OBJECT
    QML_ELEMENT
    /// Set by the layer.
    Q_PROPERTY(QQuickItem* source MEMBER source_ NOTIFY changed)

public:
    using RoundedBox::RoundedBox;

protected:
    QSGNode* updatePaintNode(QSGNode* old, UpdatePaintNodeData*) override;

private:
    QPointer<QQuickItem> source_;
};
