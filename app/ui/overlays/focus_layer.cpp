#include "app/ui/overlays/focus_layer.h"

#include <QQuickWindow>
#include <QtQuick/private/qquickitem_p.h>

FocusLayer::FocusLayer(QQuickItem* parent)
    : QQuickItem(parent) {
    setFlag(ItemIsFocusScope);
    // A fence that Tab could not step on would keep it out as well.
    setActiveFocusOnTab(true);
    QQuickItemPrivate::get(this)->isTabFence = true;
}

/// Qt goes on from a stop alone. From anything else it would begin at the first of the layer.
void FocusLayer::keyPressEvent(QKeyEvent* event) {
    const bool isForward = event->key() == Qt::Key_Tab;
    QQuickItem* focused = window()->activeFocusItem();
    QQuickItem* stop = nullptr;
    if ((isForward || event->key() == Qt::Key_Backtab) && focused && !focused->activeFocusOnTab())
        stop = focused->nextItemInFocusChain(isForward);
    event->setAccepted(stop);
    if (stop)
        stop->forceActiveFocus(isForward ? Qt::TabFocusReason : Qt::BacktabFocusReason);
}
