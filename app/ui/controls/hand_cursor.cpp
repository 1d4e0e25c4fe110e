/*
 * Sets a pointing hand on the parent, if that is an item.
 */
#include "app/ui/controls/hand_cursor.h"

#include <QCursor>
#include <QQuickItem>

void HandCursor::componentComplete() {
    if (auto* button = qobject_cast<QQuickItem*>(parent()))
        button->setCursor(Qt::PointingHandCursor);
}
