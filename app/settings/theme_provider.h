#pragma once

#include "app/core/app_context.h"
#include "platform/clock/clock.h"
#include "platform/colour/colour_scheme.h"
#include "platform/preferences/preferences.h"

#include <QColor>

/// The appearance: light, dark or automatic, the seed colour and the pure-black variant. Screens do not
/// read it: they take colours, text styles, sizes and durations from Theme, which follows it.
class ThemeProvider : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(ThemeProvider)
    Q_PROPERTY(bool isDark READ isDark NOTIFY changed)

public:
    ThemeProvider(Clock& clock, Preferences& preferences);

    bool isDark() const { return isDark_; }
    /// The colour scheme in force.
    ColourScheme colours() const { return colourScheme(primaryColor_.rgb(), isDark_); }

signals:
    void changed();

private:
    Clock& clock_;
    Preferences& preferences_;
    bool isDark_ = true;
    QColor primaryColor_{0x4C, 0xAF, 0x50};
};
