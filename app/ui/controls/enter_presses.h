#pragma once

#include <QQmlEngine>
#include <QQmlParserStatus>

/// Inside a button it makes Enter do what Space does: T.Button { EnterPresses {} }
///
/// Check boxes, radio buttons and switches go without it: there Enter confirms the dialog they stand in.
class EnterPresses : public QObject, public QQmlParserStatus {
    Q_OBJECT
    Q_INTERFACES(QQmlParserStatus)
    QML_ELEMENT

public:
    void classBegin() override {}
    void componentComplete() override;

protected:
    bool eventFilter(QObject* button, QEvent* event) override;
};
