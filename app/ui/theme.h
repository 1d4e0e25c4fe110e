/*
 * Keeps two themes, the one a fade comes from and the one it goes to, and works out each colour
 * between them at the moment it is read. A change at the provider moves the colours on screen into
 * from_, the new theme into to_ and starts fade_ again. Each step of fade_ emits coloursChanged,
 * upon which QML reads the colours anew. Fonts, radii, spacings and curves stay the same while the
 * client runs, and durations depend on isMotionReduced_ alone.
 */
#pragma once

#include "app/core/app_context.h"
#include "app/settings/app_theme.h"
#include "platform/motion/motion_preference.h"

#include <QColor>
#include <QEasingCurve>
#include <QFont>
#include <QVariantAnimation>

// A reference is all that this header needs, so it does without the provider's own header.
class ThemeProvider;

/// The look of everything on screen: colours by Material role, text styles, radii, spacings, durations and
/// curves. No screen writes one of its own. A change of theme cross-fades.
///
/// Durations are 0 for people who asked their system for less motion; a duration that stands in a screen
/// goes through Motion.duration(…), which does the same.
class Theme : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(Theme)
    Q_PROPERTY(bool isDark READ isDark NOTIFY coloursChanged)
    /// Plain text: pure black or white, a little stronger than onSurface. AppText has it by itself.
    Q_PROPERTY(QColor textColor READ textColor NOTIFY coloursChanged)
    /// The line around outlined buttons.
    Q_PROPERTY(QColor outlinedBorder READ outlinedBorder NOTIFY coloursChanged)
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
    Q_PROPERTY(int durationShort READ durationShort NOTIFY motionChanged)
    Q_PROPERTY(int durationMedium READ durationMedium NOTIFY motionChanged)
    Q_PROPERTY(int durationLong READ durationLong NOTIFY motionChanged)
    /// Writing it overrides the system's wish; the gallery does.
    Q_PROPERTY(bool isMotionReduced READ isMotionReduced WRITE setMotionReduced NOTIFY motionChanged)
    /// For what changes its shape or place and stays on screen.
    Q_PROPERTY(QEasingCurve curveInOut READ curveInOut CONSTANT)
    /// For what answers at once and comes to rest softly.
    Q_PROPERTY(QEasingCurve curveOut READ curveOut CONSTANT)
    /// For what springs back a little beyond its size.
    Q_PROPERTY(QEasingCurve curveOvershoot READ curveOvershoot CONSTANT)
    /// For what enters the screen.
    Q_PROPERTY(QEasingCurve curveEnter READ curveEnter CONSTANT)

public:
    // Starts with the provider's present theme on both sides, so nothing fades at first. It sets
    // the application's font and perhaps the text rendering of Qt Quick, so the QGuiApplication
    // must be there before it, and items that are to follow these defaults must come after it.
    explicit Theme(ThemeProvider& provider);
    /// Looks for the texts' fonts among those of the system, which takes a while. On any thread; who needs
    /// them sooner waits.
    static void findFonts();

    // Taken from the target, so it flips as soon as a fade begins, while the colours are still on
    // their way.
    bool isDark() const { return to_.isDark; }
    // Mixed like the roles, but its colour lies beside the ColourScheme, out of reach of colour().
    QColor textColor() const;
    // The primary colour as it fades, with the alpha of the target's outlined button. That alpha
    // is not mixed: it changes at the start of a fade.
    QColor outlinedBorder() const;
    // A role needs three things to reach QML: a field in ColourScheme, a getter like these and a
    // property that names coloursChanged. Without that signal a binding would keep the colour it
    // read first.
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

    // The numbers follow the order of the provider's styles, in groups of large, medium and small:
    // titleMedium is in the third group, so 2 × 3 + 1 = 7. If the order changes there, it must
    // change here, or texts take the size and weight of another style.
    QFont displayLarge() const { return textStyle(0); }
    QFont displayMedium() const { return textStyle(1); }
    QFont displaySmall() const { return textStyle(2); }
    QFont headlineLarge() const { return textStyle(3); }
    QFont headlineMedium() const { return textStyle(4); }
    QFont headlineSmall() const { return textStyle(5); }
    QFont titleLarge() const { return textStyle(6); }
    QFont titleMedium() const { return textStyle(7); }
    QFont titleSmall() const { return textStyle(8); }
    QFont bodyLarge() const { return textStyle(9); }
    // The constructor takes the size of the application's font from this style.
    QFont bodyMedium() const { return textStyle(10); }
    QFont bodySmall() const { return textStyle(11); }
    QFont labelLarge() const { return textStyle(12); }
    QFont labelMedium() const { return textStyle(13); }
    QFont labelSmall() const { return textStyle(14); }

    /// Plain letters of any size, for controls: one that sets nothing but its size takes the system's
    /// letters.
    Q_INVOKABLE static QFont letters(int pixelSize);

    // These sizes are CONSTANT properties, which QML does not watch. One that may change while the
    // client runs would need a signal.
    int radiusSmall() const { return 8; }
    int radiusMedium() const { return 12; }
    int radiusLarge() const { return 16; }
    int radiusCard() const { return 24; }
    int spacingSmall() const { return 8; }
    int spacingMedium() const { return 16; }
    int spacingLarge() const { return 24; }
    // Read at the moment of use: an animation that took its duration before a change of
    // isMotionReduced_ keeps it until it is set again.
    int durationShort() const { return isMotionReduced_ ? 0 : 120; }
    // The theme's own fade takes this one as well, so with less motion the new colours are there
    // at once.
    int durationMedium() const { return isMotionReduced_ ? 0 : 200; }
    int durationLong() const { return isMotionReduced_ ? 0 : 300; }

    bool isMotionReduced() const { return isMotionReduced_; }
    // The last one to call it wins: a later change of the system's preference replaces what QML
    // wrote. An unchanged value emits nothing.
    void setMotionReduced(bool reduced);
    // Starts almost at rest, with a slope of 0.045 / 0.645, about 0.07, and ends flat because its
    // second point is already at height 1.
    QEasingCurve curveInOut() const { return bezier(0.645, 0.045, 0.355, 1); }
    // Starts at 0.61 / 0.215, nearly three times the even pace, and flattens towards the end.
    QEasingCurve curveOut() const { return bezier(0.215, 0.61, 0.355, 1); }
    // The second point lies above 1, which carries the value about 9% past its goal before it
    // returns. What it drives must bear values beyond its end.
    QEasingCurve curveOvershoot() const { return bezier(0.175, 0.885, 0.32, 1.275); }
    // The first point lies on the start itself, so the curve heads straight for the second and is
    // fast from the beginning.
    QEasingCurve curveEnter() const { return bezier(0, 0, 0.2, 1); }

signals:
    // One signal serves all colours and isDark. It comes with each step of fade_ and once more
    // from fadeToProvided.
    void coloursChanged();
    // Comes from setMotionReduced alone, for the durations and isMotionReduced together.
    void motionChanged();

private:
    // The role is a pointer to a member, so the same field is read from both themes and one body
    // serves all roles. Each channel is mixed by itself and rounded: from 32 to 96 at progress 0.5
    // gives 64. The result is opaque, as QColor::fromRgb ignores alpha.
    QColor colour(uint32_t ColourScheme::*role) const;
    /// Index 0 is displayLarge, 14 labelSmall.
    static QFont textStyle(int index);
    // The two points between the fixed ends (0, 0) and (1, 1). x is time and belongs between 0 and
    // 1; y is the value and may go beyond.
    static QEasingCurve bezier(double x1, double y1, double x2, double y2);
    // Does nothing if darkness and scheme are those of to_ already. Otherwise the order matters:
    // the colours on screen go into from_ while fade_ still runs and to_ is still the old target.
    // A channel halfway from 0 to 200 thus goes on from 100; after a stop, progress() would be 1
    // and it would jump to 200 first.
    void fadeToProvided();
    // 1 whenever no fade runs, so at rest the colours are exactly those of to_. from_ may
    // therefore stay outdated after a fade: the next one mixes it at 1 and so begins at the old
    // target.
    double progress() const;

    // Not owned. Its changed signal leads to fadeToProvided, which asks it for the new theme.
    ThemeProvider& provider_;
    // Must stand before isMotionReduced_, which the constructor fills from it: members are
    // initialised in the order of their declaration.
    MotionPreference motion_;
    // Follows motion_ until QML writes it, and again from the next change that motion_ reports.
    bool isMotionReduced_;
    // Must stand before to_, which starts as its copy.
    AppTheme from_;
    // The provider's theme as last taken over, and what a new one is compared with.
    AppTheme to_;
    // Runs from 0 to 1. Its duration is set before each start, so a changed motion preference
    // counts from the next fade on.
    QVariantAnimation fade_;
};
