#pragma once

#include <QQmlEngine>
#include <QQmlParserStatus>

/// Inside a button it makes Enter do what Space does: Button { EnterKey {} }
class EnterKey : public QObject, public QQmlParserStatus {
    Q_OBJECT
    Q_INTERFACES(QQmlParserStatus)
    QML_ELEMENT

public:
    void classBegin() override {}
    void componentComplete() override;

protected:
    bool eventFilter(QObject* button, QEvent* event) override;
};
