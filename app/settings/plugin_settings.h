#pragma once

#include "app/core/app_context.h"
#include "app/settings/setting.h"

/// What the person chose about rule plugins. App-wide.
class PluginSettings : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(PluginSettings)
    Preferences& preferences_;

    /// Whether they are fetched through the mirror.
    SETTING(bool, isMirrorEnabled, setMirrorEnabled, "plugin_mirror_enabled", true)

public:
    explicit PluginSettings(Preferences& preferences)
        : preferences_(preferences) {}

signals:
    void changed();
};
