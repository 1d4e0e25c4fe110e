#include "app/ui/theme.h"

#include "app/settings/theme_provider.h"

namespace {

uint32_t mixed(uint32_t from, uint32_t to, double progress) {
    uint32_t argb = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        const double start = (from >> shift) & 0xFF;
        const double end = (to >> shift) & 0xFF;
        argb |= uint32_t(start + (end - start) * progress + 0.5) << shift;
    }
    return argb;
}

} // namespace

Theme::Theme(ThemeProvider& provider)
    : provider_(provider)
    , from_(provider.colours())
    , to_(from_) {
    fade_.setStartValue(0.0);
    fade_.setEndValue(1.0);
    fade_.setDuration(durationMedium());
    connect(&fade_, &QVariantAnimation::valueChanged, this, &Theme::coloursChanged);
    connect(&provider, &ThemeProvider::changed, this, [this] {
        from_ = std::exchange(to_, provider_.colours());
        fade_.stop();
        fade_.start();
    });
}

bool Theme::isDark() const { return provider_.isDark(); }

QColor Theme::colour(uint32_t ColourScheme::*role) const {
    if (fade_.state() != QAbstractAnimation::Running)
        return QColor::fromRgb(to_.*role);
    return QColor::fromRgb(mixed(from_.*role, to_.*role, fade_.currentValue().toDouble()));
}

QFont Theme::textStyle(int size, int weight, double letterSpacing) const {
    QFont font;
    font.setFamilies(
        {QStringLiteral("Microsoft YaHei"), QStringLiteral("SimHei"), QStringLiteral("Noto Sans CJK SC")});
    font.setPixelSize(size);
    font.setWeight(QFont::Weight(weight));
    font.setLetterSpacing(QFont::AbsoluteSpacing, letterSpacing);
    return font;
}
