#pragma once

#include <QQmlEngine>
#include <QQmlParserStatus>

/// Inside a button it shows the hand over it: T.Button { HandCursor {} }
///
/// A HoverHandler does too, but then a click with any mouse button presses the button.
class HandCursor : public QObject, public QQmlParserStatus {
    Q_OBJECT
    Q_INTERFACES(QQmlParserStatus)
    QML_ELEMENT

public:
    void classBegin() override {}
    void componentComplete() override;
};
