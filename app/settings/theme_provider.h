#pragma once

#include "app/core/app_context.h"
#include "app/settings/app_theme.h"
#include "platform/clock/clock.h"
#include "platform/host_channel/host_channel.h"
#include "platform/preferences/preferences.h"

#include <QTime>

/// How light or dark is chosen. Stored by number.
class AppThemeMode : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("An enumeration")

public:
    enum Mode { Light, Dark, Auto };
    Q_ENUM(Mode)
};

/// The appearance: light, dark or by the time of day, the seed colour and the pure-black variant. Theme
/// settings change it; screens take colours, text styles, sizes and durations from Theme, which follows it.
///
/// App-wide, on the UI thread. Without stored values it is dark and green. The title bar of the host window
/// follows it.
class ThemeProvider : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(ThemeProvider)
    Q_PROPERTY(bool isDark READ isDark NOTIFY changed)
    Q_PROPERTY(QColor primaryColor READ primaryColor WRITE setPrimaryColor NOTIFY changed)
    Q_PROPERTY(AppThemeMode::Mode themeMode READ themeMode WRITE setThemeMode NOTIFY changed)
    Q_PROPERTY(QTime darkStart READ darkStart NOTIFY changed)
    Q_PROPERTY(QTime darkEnd READ darkEnd NOTIFY changed)
    Q_PROPERTY(bool useBlackBackground READ useBlackBackground WRITE setUseBlackBackground NOTIFY changed)

public:
    ThemeProvider(Clock& clock, Preferences& preferences);

    bool isDark() const { return isDark_; }
    QColor primaryColor() const { return primaryColor_; }
    AppThemeMode::Mode themeMode() const { return themeMode_; }
    QTime darkStart() const { return darkStart_; }
    QTime darkEnd() const { return darkEnd_; }
    bool useBlackBackground() const { return useBlackBackground_; }

    Q_INVOKABLE void setThemeMode(AppThemeMode::Mode mode);
    /// Does nothing while the time of day decides.
    Q_INVOKABLE void toggleDarkLight();
    Q_INVOKABLE void setPrimaryColor(const QColor& color);
    Q_INVOKABLE void setUseBlackBackground(bool black);
    Q_INVOKABLE void setDarkModeStart(QTime time);
    Q_INVOKABLE void setDarkModeEnd(QTime time);

    /// The theme in force.
    AppTheme theme() const { return isDark_ ? darkTheme() : lightTheme(); }
    AppTheme lightTheme() const;
    AppTheme darkTheme() const;
    ColourScheme colorSchemeFor(bool dark) const;
    static TextTheme textTheme(bool dark);
    static OutlinedComponentTheme outlinedComponentTheme(const ColourScheme& colours);

signals:
    void changed();

private:
    void load();
    bool isWithinDarkHours() const;
    void startDarkScheduleTimer();
    void followSchedule();
    void takeScheduleTime(QTime& field, QTime time, const QString& name);
    void applyAndNotify();
    Task<> syncWindowsTitleBarDarkMode(bool dark);

    Clock& clock_;
    Preferences& preferences_;
    HostChannel titleBar_{QStringLiteral("kivora/window_title_bar")};
    std::optional<bool> titleBarIsDark_;
    Timer scheduleTimer_;
    bool isDark_ = true;
    QColor primaryColor_{0x4C, 0xAF, 0x50};
    AppThemeMode::Mode themeMode_ = AppThemeMode::Dark;
    QTime darkStart_{18, 0};
    QTime darkEnd_{6, 0};
    bool useBlackBackground_ = false;
};
