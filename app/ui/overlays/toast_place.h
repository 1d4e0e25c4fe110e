#pragma once

#include <QQuickItem>

/// Inside a bar near the foot of the window, or a button that people are on their way to, it keeps toasts
/// off: Rectangle { …; ToastFloor {} }
class ToastFloor : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT

public:
    using QQuickItem::QQuickItem;
};

/// Where a toast hides nothing that is being used. It stands at the foot of the window, above what keeps it
/// off there and above the field, button or row that has the focus; or at the upper edge, when it would lie
/// on the next field.
class ToastPlace : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    /// The y of the toast in its window.
    Q_INVOKABLE static double of(const QQuickItem* toast, double upperEdge);
};
