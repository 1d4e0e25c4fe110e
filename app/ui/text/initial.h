#pragma once

#include <QObject>
#include <QQmlEngine>

/// The one letter that stands for a name: its first character as a person sees it, in upper case, and "?" for
/// a name that is empty. Avatar shows it; Initial.of(name) is for other places.
class Initial : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    Q_INVOKABLE static QString of(const QString& name);
};
