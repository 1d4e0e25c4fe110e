#pragma once

#include <QObject>
#include <QQmlEngine>
#include <QSizeF>

/// The largest size of a sheet in a window: full width on a phone-like one, a column in its middle else.
QSizeF responsiveSheetSize(QSizeF window, double heightFactor);

/// The same for QML.
class SheetSize : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    Q_INVOKABLE static QSizeF most(qreal width, qreal height, double heightFactor) {
        return responsiveSheetSize({width, height}, heightFactor);
    }
};
