#pragma once

#include <QQmlEngine>
#include <QQuickItem>

/// Takes back the press of a finger that has turned out to mean something else: Presses.cancel(button). The
/// button does nothing once the finger is lifted.
class Presses : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    Q_INVOKABLE static void cancel(QQuickItem* item) { item->ungrabTouchPoints(); }
};
