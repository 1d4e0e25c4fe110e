/*
 * Keeps the choices about appearance, stores them and derives the light and dark themes from them.
 * A change ends in applyAndNotify(), which tells the title bar and emits changed(), though a new
 * schedule time gets there only in Auto mode. isDark_ is a kept answer: it is worked out on
 * loading, when the mode changes and, in Auto, when a time changes or the minute timer finds it
 * outdated. The themes themselves are built anew at each request.
 */
#include "app/settings/theme_provider.h"

#include "platform/text/log.h"

namespace {

const QString modeKey = QStringLiteral("theme_mode");
const QString colorKey = QStringLiteral("primary_color");
const QString blackKey = QStringLiteral("use_black_background");

} // namespace

ThemeProvider::ThemeProvider(Clock& clock, Preferences& preferences)
    : clock_(clock)
    , preferences_(preferences)
    , scheduleTimer_(clock, [this] {
        // Only crossing the start or end of the dark hours is passed on, so listeners are not
        // woken every minute.
        if (isWithinDarkHours() != isDark_)
            followSchedule();
    }) {
    // Called in the body, when the timer and the title bar channel it uses have been built.
    load();
}

void ThemeProvider::load() {
    const auto mode = preferences_.integer(modeKey).value_or(AppThemeMode::Dark);
    // Relies on the modes being numbered 0 to 2 in the order Light, Dark, Auto. A stored 9 becomes
    // Dark, and reordering the enumeration would change what stored numbers mean.
    themeMode_ = mode >= AppThemeMode::Light && mode <= AppThemeMode::Auto ? AppThemeMode::Mode(mode)
                                                                           : AppThemeMode::Dark;
    // A missing half is filled from the usual time, but an impossible one discards both: hour 77
    // with minute 30 gives the usual time whole.
    const auto storedTime = [this](const QString& name, QTime usual) {
        const auto hour = preferences_.integer(name + "_hour").value_or(usual.hour());
        const auto minute = preferences_.integer(name + "_minute").value_or(usual.minute());
        const QTime time{int(hour), int(minute)};
        return time.isValid() ? time : usual;
    };
    // The fields still hold their initial 18:00 and 6:00 here, which serve as the usual times.
    darkStart_ = storedTime(QStringLiteral("start_dark"), darkStart_);
    darkEnd_ = storedTime(QStringLiteral("end_dark"), darkEnd_);
    if (const auto argb = preferences_.integer(colorKey))
        primaryColor_ = QColor::fromRgba(QRgb(*argb));
    useBlackBackground_ = preferences_.boolean(blackKey).value_or(false);

    // Needs the mode and both times, so it has to follow their reading.
    isDark_ = themeMode_ == AppThemeMode::Auto ? isWithinDarkHours() : themeMode_ == AppThemeMode::Dark;
    startDarkScheduleTimer();
    applyAndNotify();
}

void ThemeProvider::setThemeMode(AppThemeMode::Mode mode) {
    if (mode == themeMode_)
        return;
    themeMode_ = mode;
    preferences_.set(modeKey, int(mode));
    isDark_ = mode == AppThemeMode::Auto ? isWithinDarkHours() : mode == AppThemeMode::Dark;
    startDarkScheduleTimer();
    applyAndNotify();
}

void ThemeProvider::toggleDarkLight() {
    if (themeMode_ != AppThemeMode::Auto)
        setThemeMode(isDark_ ? AppThemeMode::Light : AppThemeMode::Dark);
}

void ThemeProvider::setPrimaryColor(const QColor& color) {
    primaryColor_ = color;
    // The packed colour is an unsigned 32-bit number. An opaque one such as 0xFF2196F3 would not
    // fit a signed int, hence the wider type.
    preferences_.set(colorKey, qint64(color.rgba()));
    applyAndNotify();
}

void ThemeProvider::setUseBlackBackground(bool black) {
    useBlackBackground_ = black;
    preferences_.set(blackKey, black);
    applyAndNotify();
}

void ThemeProvider::setDarkModeStart(QTime time) {
    takeScheduleTime(darkStart_, time, QStringLiteral("start_dark"));
}

void ThemeProvider::setDarkModeEnd(QTime time) {
    takeScheduleTime(darkEnd_, time, QStringLiteral("end_dark"));
}

// The field is darkStart_ or darkEnd_ itself. The two keys made from the name must match those
// load() reads; seconds are not stored.
void ThemeProvider::takeScheduleTime(QTime& field, QTime time, const QString& name) {
    field = time;
    preferences_.set(name + "_hour", time.hour());
    preferences_.set(name + "_minute", time.minute());
    if (themeMode_ == AppThemeMode::Auto)
        followSchedule();
}

bool ThemeProvider::isWithinDarkHours() const {
    const auto minutes = [](QTime time) { return time.hour() * 60 + time.minute(); };
    const int now = minutes(clock_.now().time());
    const int start = minutes(darkStart_);
    const int end = minutes(darkEnd_);
    // Counted in minutes, with the start included and the end left out. 8:00 to 17:00 is 480 <=
    // now < 1020. 18:00 to 6:00 runs over midnight, so either test is enough: 23:00 (1380) passes
    // the first and 5:59 (359) the second. Equal times also come here and cover the whole day.
    return start < end ? start <= now && now < end : now >= start || now < end;
}

void ThemeProvider::startDarkScheduleTimer() {
    // Stopped first, so leaving Auto ends the ticks.
    scheduleTimer_.stop();
    if (themeMode_ == AppThemeMode::Auto)
        scheduleTimer_.every(60s);
}

void ThemeProvider::followSchedule() {
    // Notifies even when isDark_ stays the same, because a changed start or end must reach
    // listeners too.
    isDark_ = isWithinDarkHours();
    applyAndNotify();
}

void ThemeProvider::applyAndNotify() {
    // Not awaited, so changed() does not wait for the host to answer.
    syncWindowsTitleBarDarkMode(isDark_);
    emit changed();
}

Task<> ThemeProvider::syncWindowsTitleBarDarkMode(bool dark) {
    if (titleBarIsDark_ == dark)
        co_return;
    // Noted before the call, so a second request for the same value sends nothing while the first
    // is under way. It is empty at the start, which lets the first request through.
    titleBarIsDark_ = dark;
    try {
        co_await titleBar_.invoke(QStringLiteral("setDarkMode"), dark);
    } catch (const Failure& failure) {
        // Forgetting the value makes the next applyAndNotify() try again, even if the darkness has
        // not changed.
        titleBarIsDark_.reset();
        logLine(QStringLiteral("同步 Windows 标题栏配色失败: ") + failure.message());
    }
}

ColourScheme ThemeProvider::colorSchemeFor(bool dark) const {
    return colourScheme(primaryColor_.rgb(), dark);
}

AppTheme ThemeProvider::lightTheme() const {
    const ColourScheme colours = colorSchemeFor(false);
    return {false, colours, textTheme(false), outlinedComponentTheme(colours)};
}

AppTheme ThemeProvider::darkTheme() const {
    ColourScheme colours = colorSchemeFor(true);
    // Changes the local scheme before the component theme is made from it. The light theme ignores
    // this choice.
    if (useBlackBackground_)
        applyPureBlack(colours);
    return {true, colours, textTheme(true), outlinedComponentTheme(colours)};
}

TextTheme ThemeProvider::textTheme(bool dark) {
    return {
        {{
            {96, 300},
            {60, 400},
            {48, 400}, // displays
            {40, 400},
            {34, 400},
            {24, 400}, // headlines
            {20, 500},
            {16, 400, 0.15},
            {14, 500, 0.1}, // titles
            {16, 400, 0.5},
            {14, 400, 0.25},
            {12, 400, 0.4}, // bodies
            {14, 500, 1.25},
            {12, 400, 0.4},
            {10, 400, 1.5}, // labels
        }},
        // The last one is for systems that have neither of the first two.
        {QStringLiteral("Microsoft YaHei"), QStringLiteral("SimHei"), QStringLiteral("Noto Sans CJK SC")},
        dark ? 0xFFFFFFFF : 0xFF000000,
    };
}

OutlinedComponentTheme ThemeProvider::outlinedComponentTheme(const ColourScheme& colours) {
    QColor outline = QColor::fromRgb(colours.primary);
    outline.setAlphaF(0.35f);
    return {colours.primary, outline, 1, 8, 500};
}
