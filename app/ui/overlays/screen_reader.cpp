/*
 * Raises an accessibility alert for an item through Qt's QAccessible.
 */
#include "app/ui/overlays/screen_reader.h"

#include <QAccessible>

void ScreenReader::announce(QQuickItem* item) {
    QAccessibleEvent alert(item, QAccessible::Alert);
    QAccessible::updateAccessibility(&alert);
}
