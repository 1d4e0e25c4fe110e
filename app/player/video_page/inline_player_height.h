#pragma once

#include <QObject>
#include <QtQml/qqmlregistration.h>

/// How high a player is above the text of its page, in a window of that size: as high as a 16:9 picture
/// needs, and more in a narrow, high one, so that the controls have room.
double computeInlinePlayerHeight(double width, double height);

/// The same for views: playerHeight: InlinePlayer.height(width, height)
class InlinePlayer : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    Q_INVOKABLE static double height(double width, double height) {
        return computeInlinePlayerHeight(width, height);
    }
};
