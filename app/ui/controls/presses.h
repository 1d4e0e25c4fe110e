#pragma once

#include <QQmlEngine>
#include <QQuickItem>

/// Takes back a press that has turned out to mean something else: Presses.cancel(button). The button does nothing
/// when the finger is lifted.
class Presses : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    Q_INVOKABLE static void cancel(QQuickItem* item) { item->ungrabTouchPoints(); }
};
