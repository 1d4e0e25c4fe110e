#pragma once

#include <QQuickItem>

/// Tells people who use a screen reader about something that appears without taking the focus.
class ScreenReader : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    /// Reads the item's accessible name at once.
    Q_INVOKABLE static void announce(QQuickItem* item);
};
