#pragma once

#include "platform/clock/clock.h"

#include <QQmlEngine>

/// "05:07", and from one hour on "1:02:03".
QString formatPlaybackTime(milliseconds time);
/// "1.25x", "2.0x": at least one digit after the point.
QString speedText(double speed);
/// "第 3 集 · 大结局"; names that only repeat the number are left out.
QString episodeLine(int number, const QString& name);

/// The same for QML.
class PlayerText : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    Q_INVOKABLE static QString time(double ms) { return formatPlaybackTime(milliseconds(qint64(ms))); }
    Q_INVOKABLE static QString speed(double speed) { return speedText(speed); }
};
