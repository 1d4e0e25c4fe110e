#include "app/ui/overlays/focus_layer.h"

#include <QtQuick/private/qquickitem_p.h>

FocusLayer::FocusLayer(QQuickItem* parent)
    : QQuickItem(parent) {
    setFlag(ItemIsFocusScope);
    // A fence that Tab could not step on would keep it out as well.
    setActiveFocusOnTab(true);
    QQuickItemPrivate::get(this)->isTabFence = true;
}
