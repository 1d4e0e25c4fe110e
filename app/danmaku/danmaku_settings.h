#pragma once

#include "app/core/app_context.h"
#include "app/settings/setting.h"

/// How comments over the video look. App-wide.
class DanmakuSettings : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(DanmakuSettings)
    Preferences& preferences_;

    /// Pixels.
    SETTING(int, fontSize, setFontSize, "danmu_font_size", 20)
    /// These are percentages.
    SETTING(int, opacity, setOpacity, "danmu_opacity", 90)
    SETTING(int, area, setArea, "danmu_area", 50)
    SETTING(int, lineHeight, setLineHeight, "danmu_line_height", 120)
    /// Seconds that a comment is on its way.
    SETTING(int, duration, setDuration, "danmu_duration", 8)
    /// Tenths of a pixel.
    SETTING(int, stroke, setStroke, "danmu_stroke", 15)
    SETTING(bool, hasBorder, setBorder, "danmu_border", false)

public:
    explicit DanmakuSettings(Preferences& preferences)
        : preferences_(preferences) {}

signals:
    void changed();
};
