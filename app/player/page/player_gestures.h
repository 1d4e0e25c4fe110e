#pragma once

#include "platform/clock/clock.h"

#include <QPointF>
#include <QQmlEngine>

/// Tells what the pointer or a finger on the picture means: a tap, a double tap, holding still, or a drag
/// along one direction. QML hands it the raw events.
class PlayerGestures : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of a player")

public:
    explicit PlayerGestures(Clock& clock)
        : hold_(clock, [this] { startHold(); })
        , singleTap_(clock, [this] { emit tapped(); }) {}

    Q_INVOKABLE void press(double x, double y);
    Q_INVOKABLE void move(double x, double y);
    Q_INVOKABLE void release();
    /// Something else took the pointer.
    Q_INVOKABLE void cancel();

signals:
    void tapped();
    void doubleTapped(double x);
    void holdStarted();
    void holdEnded();
    /// The distance from where the drag began.
    void horizontalDragStarted();
    void horizontalDragged(double distance);
    void horizontalDragEnded();
    void horizontalDragCancelled();
    /// The way since the last event, downwards, and where the drag is.
    void verticalDragged(double x, double distance);

private:
    enum class Gesture { none, pressed, secondPress, hold, horizontal, vertical };

    void startHold();

    Timer hold_;
    Timer singleTap_;
    Gesture gesture_ = Gesture::none;
    QPointF start_;
    QPointF last_;
};
