#pragma once

#include "app/core/screen.h"
#include "platform/async/task.h"

/// A language that the client speaks, under the names that people know it by.
struct Language {
    Q_GADGET
    Q_PROPERTY(QString locale MEMBER locale CONSTANT)
    Q_PROPERTY(QString displayName MEMBER displayName CONSTANT)
    Q_PROPERTY(QString nativeName MEMBER nativeName CONSTANT)
    Q_PROPERTY(QString flag MEMBER flag CONSTANT)

public:
    QString locale;
    QString displayName;
    QString nativeName;
    QString flag;
};

/// Where the person chooses the language. Owned by its view.
class LanguageSettingsPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QVariantList languages READ languages CONSTANT)

public:
    static QVariantList languages();
    Q_INVOKABLE static QString displayNameOf(const QString& locale);
    Q_INVOKABLE void choose(const QString& locale) { switchTo(locale); }

    /// Says so in the new language once it is stored.
    Task<> switchTo(QString locale);
};
