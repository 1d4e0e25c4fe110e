#pragma once

#include <QQmlEngine>
#include <QQmlParserStatus>

/// Inside a button whose place others take once it is pressed, such as a folder in a list. The second press
/// of a double click is not for what has come up below the pointer:
///
///     T.AbstractButton { DoubleClickGuard {} }
class DoubleClickGuard : public QObject, public QQmlParserStatus {
    Q_OBJECT
    Q_INTERFACES(QQmlParserStatus)
    QML_ELEMENT

public:
    void classBegin() override {}
    void componentComplete() override;

private slots:
    void noteClick() { wasClicked_ = true; }
    void noteDoubleClick();

private:
    bool wasClicked_ = false;
};
