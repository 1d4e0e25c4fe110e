#pragma once

#include "app/core/app_context.h"
#include "platform/colour/colour_scheme.h"

#include <QColor>
#include <QFont>
#include <QVariantAnimation>

class ThemeProvider;

/// The look of everything on screen: colours by Material role, text styles, radii, spacings and
/// durations. No screen writes a colour or a duration of its own. A change of theme cross-fades.
class Theme : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(Theme)
    Q_PROPERTY(bool isDark READ isDark NOTIFY coloursChanged)
    Q_PROPERTY(QColor primary READ primary NOTIFY coloursChanged)
    Q_PROPERTY(QColor onPrimary READ onPrimary NOTIFY coloursChanged)
    Q_PROPERTY(QColor primaryContainer READ primaryContainer NOTIFY coloursChanged)
    Q_PROPERTY(QColor onPrimaryContainer READ onPrimaryContainer NOTIFY coloursChanged)
    Q_PROPERTY(QColor secondary READ secondary NOTIFY coloursChanged)
    Q_PROPERTY(QColor onSecondary READ onSecondary NOTIFY coloursChanged)
    Q_PROPERTY(QColor secondaryContainer READ secondaryContainer NOTIFY coloursChanged)
    Q_PROPERTY(QColor onSecondaryContainer READ onSecondaryContainer NOTIFY coloursChanged)
    Q_PROPERTY(QColor tertiary READ tertiary NOTIFY coloursChanged)
    Q_PROPERTY(QColor onTertiary READ onTertiary NOTIFY coloursChanged)
    Q_PROPERTY(QColor tertiaryContainer READ tertiaryContainer NOTIFY coloursChanged)
    Q_PROPERTY(QColor onTertiaryContainer READ onTertiaryContainer NOTIFY coloursChanged)
    Q_PROPERTY(QColor error READ error NOTIFY coloursChanged)
    Q_PROPERTY(QColor onError READ onError NOTIFY coloursChanged)
    Q_PROPERTY(QColor errorContainer READ errorContainer NOTIFY coloursChanged)
    Q_PROPERTY(QColor onErrorContainer READ onErrorContainer NOTIFY coloursChanged)
    Q_PROPERTY(QColor surface READ surface NOTIFY coloursChanged)
    Q_PROPERTY(QColor surfaceDim READ surfaceDim NOTIFY coloursChanged)
    Q_PROPERTY(QColor surfaceBright READ surfaceBright NOTIFY coloursChanged)
    Q_PROPERTY(QColor surfaceContainerLowest READ surfaceContainerLowest NOTIFY coloursChanged)
    Q_PROPERTY(QColor surfaceContainerLow READ surfaceContainerLow NOTIFY coloursChanged)
    Q_PROPERTY(QColor surfaceContainer READ surfaceContainer NOTIFY coloursChanged)
    Q_PROPERTY(QColor surfaceContainerHigh READ surfaceContainerHigh NOTIFY coloursChanged)
    Q_PROPERTY(QColor surfaceContainerHighest READ surfaceContainerHighest NOTIFY coloursChanged)
    Q_PROPERTY(QColor onSurface READ onSurface NOTIFY coloursChanged)
    Q_PROPERTY(QColor onSurfaceVariant READ onSurfaceVariant NOTIFY coloursChanged)
    Q_PROPERTY(QColor outline READ outline NOTIFY coloursChanged)
    Q_PROPERTY(QColor outlineVariant READ outlineVariant NOTIFY coloursChanged)
    Q_PROPERTY(QColor inverseSurface READ inverseSurface NOTIFY coloursChanged)
    Q_PROPERTY(QColor inverseOnSurface READ inverseOnSurface NOTIFY coloursChanged)
    Q_PROPERTY(QColor inversePrimary READ inversePrimary NOTIFY coloursChanged)
    Q_PROPERTY(QColor scrim READ scrim NOTIFY coloursChanged)
    Q_PROPERTY(QColor shadow READ shadow NOTIFY coloursChanged)
    Q_PROPERTY(QColor surfaceTint READ surfaceTint NOTIFY coloursChanged)

    Q_PROPERTY(QFont displayLarge READ displayLarge CONSTANT)
    Q_PROPERTY(QFont displayMedium READ displayMedium CONSTANT)
    Q_PROPERTY(QFont displaySmall READ displaySmall CONSTANT)
    Q_PROPERTY(QFont headlineLarge READ headlineLarge CONSTANT)
    Q_PROPERTY(QFont headlineMedium READ headlineMedium CONSTANT)
    Q_PROPERTY(QFont headlineSmall READ headlineSmall CONSTANT)
    Q_PROPERTY(QFont titleLarge READ titleLarge CONSTANT)
    Q_PROPERTY(QFont titleMedium READ titleMedium CONSTANT)
    Q_PROPERTY(QFont titleSmall READ titleSmall CONSTANT)
    Q_PROPERTY(QFont bodyLarge READ bodyLarge CONSTANT)
    Q_PROPERTY(QFont bodyMedium READ bodyMedium CONSTANT)
    Q_PROPERTY(QFont bodySmall READ bodySmall CONSTANT)
    Q_PROPERTY(QFont labelLarge READ labelLarge CONSTANT)
    Q_PROPERTY(QFont labelMedium READ labelMedium CONSTANT)
    Q_PROPERTY(QFont labelSmall READ labelSmall CONSTANT)

    Q_PROPERTY(int radiusSmall READ radiusSmall CONSTANT)
    Q_PROPERTY(int radiusMedium READ radiusMedium CONSTANT)
    Q_PROPERTY(int radiusLarge READ radiusLarge CONSTANT)
    Q_PROPERTY(int radiusCard READ radiusCard CONSTANT)
    Q_PROPERTY(int spacingSmall READ spacingSmall CONSTANT)
    Q_PROPERTY(int spacingMedium READ spacingMedium CONSTANT)
    Q_PROPERTY(int spacingLarge READ spacingLarge CONSTANT)
    Q_PROPERTY(int durationShort READ durationShort CONSTANT)
    Q_PROPERTY(int durationMedium READ durationMedium CONSTANT)
    Q_PROPERTY(int durationLong READ durationLong CONSTANT)

public:
    explicit Theme(ThemeProvider& provider);

    bool isDark() const;
    QColor primary() const { return colour(&ColourScheme::primary); }
    QColor onPrimary() const { return colour(&ColourScheme::onPrimary); }
    QColor primaryContainer() const { return colour(&ColourScheme::primaryContainer); }
    QColor onPrimaryContainer() const { return colour(&ColourScheme::onPrimaryContainer); }
    QColor secondary() const { return colour(&ColourScheme::secondary); }
    QColor onSecondary() const { return colour(&ColourScheme::onSecondary); }
    QColor secondaryContainer() const { return colour(&ColourScheme::secondaryContainer); }
    QColor onSecondaryContainer() const { return colour(&ColourScheme::onSecondaryContainer); }
    QColor tertiary() const { return colour(&ColourScheme::tertiary); }
    QColor onTertiary() const { return colour(&ColourScheme::onTertiary); }
    QColor tertiaryContainer() const { return colour(&ColourScheme::tertiaryContainer); }
    QColor onTertiaryContainer() const { return colour(&ColourScheme::onTertiaryContainer); }
    QColor error() const { return colour(&ColourScheme::error); }
    QColor onError() const { return colour(&ColourScheme::onError); }
    QColor errorContainer() const { return colour(&ColourScheme::errorContainer); }
    QColor onErrorContainer() const { return colour(&ColourScheme::onErrorContainer); }
    QColor surface() const { return colour(&ColourScheme::surface); }
    QColor surfaceDim() const { return colour(&ColourScheme::surfaceDim); }
    QColor surfaceBright() const { return colour(&ColourScheme::surfaceBright); }
    QColor surfaceContainerLowest() const { return colour(&ColourScheme::surfaceContainerLowest); }
    QColor surfaceContainerLow() const { return colour(&ColourScheme::surfaceContainerLow); }
    QColor surfaceContainer() const { return colour(&ColourScheme::surfaceContainer); }
    QColor surfaceContainerHigh() const { return colour(&ColourScheme::surfaceContainerHigh); }
    QColor surfaceContainerHighest() const { return colour(&ColourScheme::surfaceContainerHighest); }
    QColor onSurface() const { return colour(&ColourScheme::onSurface); }
    QColor onSurfaceVariant() const { return colour(&ColourScheme::onSurfaceVariant); }
    QColor outline() const { return colour(&ColourScheme::outline); }
    QColor outlineVariant() const { return colour(&ColourScheme::outlineVariant); }
    QColor inverseSurface() const { return colour(&ColourScheme::inverseSurface); }
    QColor inverseOnSurface() const { return colour(&ColourScheme::inverseOnSurface); }
    QColor inversePrimary() const { return colour(&ColourScheme::inversePrimary); }
    QColor scrim() const { return colour(&ColourScheme::scrim); }
    QColor shadow() const { return colour(&ColourScheme::shadow); }
    QColor surfaceTint() const { return colour(&ColourScheme::surfaceTint); }

    QFont displayLarge() const { return textStyle(96, 300, 0); }
    QFont displayMedium() const { return textStyle(60, 400, 0); }
    QFont displaySmall() const { return textStyle(48, 400, 0); }
    QFont headlineLarge() const { return textStyle(40, 400, 0); }
    QFont headlineMedium() const { return textStyle(34, 400, 0); }
    QFont headlineSmall() const { return textStyle(24, 400, 0); }
    QFont titleLarge() const { return textStyle(20, 500, 0); }
    QFont titleMedium() const { return textStyle(16, 400, 0.15); }
    QFont titleSmall() const { return textStyle(14, 500, 0.1); }
    QFont bodyLarge() const { return textStyle(16, 400, 0.5); }
    QFont bodyMedium() const { return textStyle(14, 400, 0.25); }
    QFont bodySmall() const { return textStyle(12, 400, 0.4); }
    QFont labelLarge() const { return textStyle(14, 500, 1.25); }
    QFont labelMedium() const { return textStyle(12, 400, 0.4); }
    QFont labelSmall() const { return textStyle(10, 400, 1.5); }

    int radiusSmall() const { return 8; }
    int radiusMedium() const { return 12; }
    int radiusLarge() const { return 16; }
    int radiusCard() const { return 24; }
    int spacingSmall() const { return 8; }
    int spacingMedium() const { return 16; }
    int spacingLarge() const { return 24; }
    int durationShort() const { return 120; }
    int durationMedium() const { return 200; }
    int durationLong() const { return 300; }

signals:
    void coloursChanged();

private:
    QColor colour(uint32_t ColourScheme::*role) const;
    QFont textStyle(int size, int weight, double letterSpacing) const;

    ThemeProvider& provider_;
    ColourScheme from_;
    ColourScheme to_;
    QVariantAnimation fade_;
};
