#pragma once

#include "platform/async/task.h"

#include <QQmlEngine>

/// What the page of the loading animation does beyond showing its store.
class LoadingAnimationSettingsPage : public QObject {
    Q_OBJECT
    QML_ELEMENT

public:
    /// Asks first.
    Q_INVOKABLE void confirmRestoreDefaults() { restoreDefaults(); }

private:
    Task<> restoreDefaults();
};
