/*
 * Supplies the theme page with its seed colours, the colours of two small previews and the hours
 * of dark mode. Apart from the fixed palette all of it is read from ThemeProvider, and the pickers
 * write their result back there. The provider's signal, joined to the page's own in opened(), then
 * makes the view read again.
 */
#include "app/settings/pages/theme_settings_page.h"

#include "app/settings/theme_provider.h"
#include "app/ui/pickers/pickers.h"

#include <cmath>

namespace {

const QList<PaletteColour> seedColours{
    {QStringLiteral("天空蓝"), QColor(0x21, 0x96, 0xF3)},
    {QStringLiteral("优雅紫"), QColor(0x9C, 0x27, 0xB0)},
    {QStringLiteral("清新绿"), QColor(0x4C, 0xAF, 0x50)},
    {QStringLiteral("活力橙"), QColor(0xFF, 0x98, 0x00)},
    {QStringLiteral("浪漫粉"), QColor(0xE9, 0x1E, 0x63)},
    {QStringLiteral("青碧蓝"), QColor(0x00, 0x96, 0x88)},
    {QStringLiteral("深邃靛"), QColor(0x3F, 0x51, 0xB5)},
    {QStringLiteral("热情红"), QColor(0xF4, 0x43, 0x36)},
    {QStringLiteral("阳光黄"), QColor(0xFF, 0xEB, 0x3B)},
    {QStringLiteral("科技青"), QColor(0x00, 0xBC, 0xD4)},
};

// The brightness that an eye sees, from 0 for black to 1 for white. The channels are made linear
// first, since their stored values do not grow evenly with light; green weighs most.
double relativeLuminance(const QColor& colour) {
    const auto linear = [](double part) {
        return part <= 0.03928 ? part / 12.92 : std::pow((part + 0.055) / 1.055, 2.4);
    };
    return 0.2126 * linear(colour.redF()) + 0.7152 * linear(colour.greenF()) +
           0.0722 * linear(colour.blueF());
}

} // namespace

// The yellow comes to about 0.81 and gets a black mark; the orange, next in brightness at about
// 0.44, still gets a white one.
QColor PaletteColour::checkColour() const { return relativeLuminance(colour) > 0.5 ? Qt::black : Qt::white; }

void ThemeSettingsPage::opened() {
    connect(&app<ThemeProvider>(), &ThemeProvider::changed, this, &ThemeSettingsPage::changed);
}

QVariantList ThemeSettingsPage::palette() {
    QVariantList all;
    for (const PaletteColour& seed : seedColours)
        all.append(QVariant::fromValue(seed));
    return all;
}

// Counts the whole columns of 64 that fit, then keeps the count within 5 to 8: a width of 500
// gives 7.8, hence 7.
int ThemeSettingsPage::paletteColumns(double width) { return std::clamp(int(width / 64), 5, 8); }

// Asks for the light or dark theme by name, not for the one in use, so both previews can be shown
// at once.
MockupColours ThemeSettingsPage::mockup(bool isDark) const {
    const auto& provider = app<ThemeProvider>();
    const ColourScheme colours = (isDark ? provider.darkTheme() : provider.lightTheme()).colours;
    // Filled by position: the order must stay that of MockupColours, which is surface, card,
    // accent, text.
    return {QColor::fromRgb(colours.surface), QColor::fromRgb(colours.surfaceContainerHigh),
            QColor::fromRgb(colours.primary), QColor::fromRgb(colours.onSurfaceVariant)};
}

QString ThemeSettingsPage::darkStart() const {
    return app<ThemeProvider>().darkStart().toString(QStringLiteral("HH:mm"));
}

QString ThemeSettingsPage::darkEnd() const {
    return app<ThemeProvider>().darkEnd().toString(QStringLiteral("HH:mm"));
}

Task<> ThemeSettingsPage::pickDarkStart() {
    auto& provider = app<ThemeProvider>();
    const std::optional<QTime> time = co_await showTimePickerDialog(app<Navigator>(), provider.darkStart(),
                                                                    QStringLiteral("选择暗色模式开始时间"));
    // No time means that the picker was left, and the old start stays.
    if (time)
        provider.setDarkModeStart(*time);
}

Task<> ThemeSettingsPage::pickDarkEnd() {
    auto& provider = app<ThemeProvider>();
    const std::optional<QTime> time = co_await showTimePickerDialog(app<Navigator>(), provider.darkEnd(),
                                                                    QStringLiteral("选择暗色模式结束时间"));
    if (time)
        provider.setDarkModeEnd(*time);
}
