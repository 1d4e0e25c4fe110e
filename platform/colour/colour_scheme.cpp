#include "platform/colour/colour_scheme.h"

#include "platform/colour/perceptual_colour.h"

#include <algorithm>

namespace {

/// All lightnesses of one hue at one chroma.
struct TonalPalette {
    double hue;
    double chroma;

    uint32_t operator()(double tone) const { return PerceptualColour{hue, chroma, tone}.toArgb(); }
};

/// The fidelity variant holds its main accent ten tones away from a container that has the tone of the
/// seed, or of its neighbour where neither black nor white text would read on it. The limits keep the
/// accent of a very light or dark seed from ending up white or black.
double faithfulAccentTone(double seedTone, bool dark) {
    if (dark)
        return std::clamp(seedTone + 10, 80.0, 90.0);
    const bool unreadable = seedTone >= 50 && seedTone < 60;
    return std::clamp((unreadable ? 49 : seedTone) - 10, 30.0, 40.0);
}

} // namespace

ColourScheme colourScheme(uint32_t argbSeed, bool dark) {
    const auto seed = PerceptualColour::fromArgb(argbSeed);

    // The standard variant tames every seed to the same calm chromas.
    const TonalPalette calmPrimary{seed.hue, 36};
    const TonalPalette calmSecondary{seed.hue, 16};
    const TonalPalette tertiary{seed.hue + 60, 24};
    const TonalPalette neutral{seed.hue, 6};
    const TonalPalette neutralVariant{seed.hue, 8};
    const TonalPalette error{25, 84};

    // The fidelity variant keeps the chroma of the seed. Only the two accents come from it: buttons
    // and selections show the colour that the user picked, while large areas stay calm.
    const TonalPalette truePrimary{seed.hue, seed.chroma};
    const TonalPalette trueSecondary{seed.hue, std::max(seed.chroma - 32, seed.chroma / 2)};

    const auto tone = [dark](double light, double darkTone) { return dark ? darkTone : light; };
    const double accent = tone(40, 80);
    const double onAccent = tone(100, 20);
    const double container = tone(90, 30);
    const double onContainer = tone(10, 90);

    return {
        .primary = truePrimary(faithfulAccentTone(seed.tone, dark)),
        .onPrimary = calmPrimary(onAccent),
        .primaryContainer = calmPrimary(container),
        .onPrimaryContainer = calmPrimary(onContainer),
        .secondary = trueSecondary(accent),
        .onSecondary = calmSecondary(onAccent),
        .secondaryContainer = calmSecondary(container),
        .onSecondaryContainer = calmSecondary(onContainer),
        .tertiary = tertiary(accent),
        .onTertiary = tertiary(onAccent),
        .tertiaryContainer = tertiary(container),
        .onTertiaryContainer = tertiary(onContainer),
        .error = error(accent),
        .onError = error(onAccent),
        .errorContainer = error(container),
        .onErrorContainer = error(onContainer),
        .surface = neutral(tone(98, 6)),
        .surfaceDim = neutral(tone(87, 6)),
        .surfaceBright = neutral(tone(98, 24)),
        .surfaceContainerLowest = neutral(tone(100, 4)),
        .surfaceContainerLow = neutral(tone(96, 10)),
        .surfaceContainer = neutral(tone(94, 12)),
        .surfaceContainerHigh = neutral(tone(92, 17)),
        .surfaceContainerHighest = neutral(tone(90, 22)),
        .onSurface = neutral(tone(10, 90)),
        .onSurfaceVariant = neutralVariant(tone(30, 80)),
        .outline = neutralVariant(tone(50, 60)),
        .outlineVariant = neutralVariant(tone(80, 30)),
        .inverseSurface = neutral(tone(20, 90)),
        .inverseOnSurface = neutral(tone(95, 20)),
        .inversePrimary = calmPrimary(tone(80, 40)),
        .scrim = neutral(0),
        .shadow = neutral(0),
        .surfaceTint = calmPrimary(accent),
    };
}

void applyPureBlack(ColourScheme& scheme) {
    scheme.surface = 0xff000000;
    scheme.surfaceDim = scheme.surface; // the same colour in every dark scheme
    scheme.surfaceContainerLowest = 0xff000000;
    scheme.surfaceContainerLow = 0xff0a0a0a;
    scheme.surfaceContainer = 0xff121212;
    scheme.surfaceContainerHigh = 0xff1a1a1a;
    scheme.surfaceContainerHighest = 0xff222222;
    scheme.onSurface = 0xffffffff;
}
