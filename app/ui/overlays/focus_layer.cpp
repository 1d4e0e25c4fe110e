#include "app/ui/overlays/focus_layer.h"

#include <QtQuick/private/qquickitem_p.h>

FocusLayer::FocusLayer(QQuickItem* parent)
    : QQuickItem(parent) {
    setFlag(ItemIsFocusScope);
    QQuickItemPrivate::get(this)->isTabFence = true;
}
