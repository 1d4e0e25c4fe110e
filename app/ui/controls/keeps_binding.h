#pragma once

#include <QQmlEngine>
#include <QQmlParserStatus>

/// Inside something that is switched by a click: T.Switch { KeepsBinding {} }
///
/// The click changes `checked` at once. Where a page has bound `checked` to what it knows, this looks there
/// again afterwards: a change that the page refused, or has yet to make, is not shown as made.
class KeepsBinding : public QObject, public QQmlParserStatus {
    Q_OBJECT
    Q_INTERFACES(QQmlParserStatus)
    QML_ELEMENT

public:
    void classBegin() override {}
    void componentComplete() override;

private slots:
    void lookAgain();
};
