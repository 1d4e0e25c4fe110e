/*
 * Reads each colour from the current theme or, with isAlwaysDark, from the provider's dark scheme,
 * and passes theme changes on as changed.
 */
#include "app/chat/chat_colours.h"

#include "app/settings/theme_provider.h"

// Runs before QML sets any property, so the getters find both pointers filled.
void ChatColours::classBegin() {
    const AppContext& context = AppContext::of(this);
    theme_ = &context.get<Theme>();
    provider_ = &context.get<ThemeProvider>();
    connect(theme_, &Theme::coloursChanged, this, &ChatColours::changed);
}

QColor ChatColours::tint() const {
    QColor tint = text();
    tint.setAlphaF(0.06F);
    return tint;
}

QColor ChatColours::of(QColor (Theme::*themed)() const, uint32_t ColourScheme::*dark) const {
    return isAlwaysDark_ ? QColor::fromRgb(provider_->colorSchemeFor(true).*dark) : (theme_->*themed)();
}
