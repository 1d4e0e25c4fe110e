/*
 * Checks when the theme is dark and what it keeps in the preferences. The fixture joins a test
 * clock, preferences and a theme, and counts the change signals. The tests use the public setters,
 * then either wind the clock or build another theme over the same preferences.
 */
#include "app/settings/theme_provider.h"

#include <QTemporaryDir>
#include <gtest/gtest.h>

namespace {

// The theme holds references to the clock and the preferences, so both are declared before it.
// What it signals while being built comes before the connection and is not counted.
struct Appearance {
    QTemporaryDir folder;
    TestClock clock;
    Preferences preferences{folder.filePath("preferences.json")};
    ThemeProvider theme{clock, preferences};
    int changes = 0;

    Appearance() {
        QObject::connect(&theme, &ThemeProvider::changed, [this] { ++changes; });
    }
    /// Winds the clock, which starts at 20:00, to the next such time of day.
    void goTo(QTime time) {
        const int now = clock.now().time().msecsSinceStartOfDay();
        // The added day keeps the step from being negative: from 20:00 to 17:59 is minus 2:01
        // hours, which becomes 21:59. The present time gives a step of 0.
        clock.advance(milliseconds((time.msecsSinceStartOfDay() - now + 86'400'000) % 86'400'000));
    }
};

} // namespace

TEST(ThemeProvider, IsDarkBetweenItsTimesOfDay) {
    const QTime evening(18, 0), morning(6, 0), eight(8, 0), five(17, 0), night(20, 0);
    // Covers a span over midnight, one within a day, and equal times, which mean dark all day. The
    // start belongs to the span, the end does not.
    const struct {
        QTime start, end, now;
        bool isDark;
    } cases[] = {
        {evening, morning, {17, 59}, false}, {evening, morning, {18, 0}, true},
        {evening, morning, {5, 59}, true},   {evening, morning, {6, 0}, false},
        {eight, five, {7, 59}, false},       {eight, five, {8, 0}, true},
        {eight, five, {16, 59}, true},       {eight, five, {17, 0}, false},
        {night, night, {12, 0}, true},
    };
    for (const auto& [start, end, now, isDark] : cases) {
        Appearance appearance;
        appearance.theme.setDarkModeStart(start);
        appearance.theme.setDarkModeEnd(end);
        EXPECT_EQ(appearance.changes, 0) << "the times concern nobody before they decide";
        appearance.theme.setThemeMode(AppThemeMode::Auto);
        // isDark() returns a kept value, so this also relies on the theme's minute timer running
        // as the clock is wound.
        appearance.goTo(now);
        EXPECT_EQ(appearance.theme.isDark(), isDark) << now.toString().toStdString();
    }
}

TEST(ThemeProvider, KeepsWhatWasChosen) {
    Appearance appearance;
    EXPECT_TRUE(appearance.theme.isDark());
    appearance.theme.toggleDarkLight();
    appearance.theme.setPrimaryColor(QColor("#2196F3"));
    appearance.theme.setUseBlackBackground(true);
    appearance.theme.setDarkModeEnd({7, 30});
    EXPECT_EQ(appearance.preferences.integer("theme_mode"), 0);
    EXPECT_EQ(appearance.preferences.integer("primary_color"), 0xFF2196F3);

    ThemeProvider later(appearance.clock, appearance.preferences);
    EXPECT_FALSE(later.isDark());
    EXPECT_EQ(later.primaryColor(), QColor("#2196F3"));
    EXPECT_TRUE(later.useBlackBackground());
    EXPECT_EQ(later.darkEnd(), QTime(7, 30));
    EXPECT_EQ(later.darkTheme().colours.surface, 0xFF000000);

    // A file from elsewhere may hold anything.
    appearance.preferences.set("theme_mode", 9);
    // The minute 30 stored earlier is still there, but the impossible hour discards both, hence
    // 6:00 and not 6:30.
    appearance.preferences.set("end_dark_hour", 77);
    ThemeProvider fromElsewhere(appearance.clock, appearance.preferences);
    EXPECT_TRUE(fromElsewhere.isDark());
    EXPECT_EQ(fromElsewhere.darkEnd(), QTime(6, 0));
}
