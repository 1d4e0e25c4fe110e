#pragma once

#include "app/core/screen.h"
#include "platform/async/task.h"

/// What the page of the loading animation does beyond showing its store.
class LoadingAnimationSettingsPage : public Screen {
    Q_OBJECT
    QML_ELEMENT

public:
    /// Asks first.
    Q_INVOKABLE void confirmRestoreDefaults() { restoreDefaults(); }

private:
    Task<> restoreDefaults();
};
