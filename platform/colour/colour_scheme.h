#pragma once

#include <cstdint>

/**
 * Every colour role of Material 3, each an opaque 32-bit ARGB value. The roles that start with "on"
 * are for text and icons on the role they name.
 */
struct ColourScheme {
    uint32_t primary;
    uint32_t onPrimary;
    uint32_t primaryContainer;
    uint32_t onPrimaryContainer;
    uint32_t secondary;
    uint32_t onSecondary;
    uint32_t secondaryContainer;
    uint32_t onSecondaryContainer;
    uint32_t tertiary;
    uint32_t onTertiary;
    uint32_t tertiaryContainer;
    uint32_t onTertiaryContainer;
    uint32_t error;
    uint32_t onError;
    uint32_t errorContainer;
    uint32_t onErrorContainer;
    uint32_t surface;
    uint32_t surfaceDim;
    uint32_t surfaceBright;
    uint32_t surfaceContainerLowest;
    uint32_t surfaceContainerLow;
    uint32_t surfaceContainer;
    uint32_t surfaceContainerHigh;
    uint32_t surfaceContainerHighest;
    uint32_t onSurface;
    uint32_t onSurfaceVariant;
    uint32_t outline;
    uint32_t outlineVariant;
    uint32_t inverseSurface;
    uint32_t inverseOnSurface;
    uint32_t inversePrimary;
    uint32_t scrim;
    uint32_t shadow;
    uint32_t surfaceTint;
};

/// The client's colours for a seed colour of any kind, grey and black included. Its alpha is ignored.
/// Callable from any thread.
ColourScheme colourScheme(uint32_t argbSeed, bool dark);

/// Turns a dark scheme into its variant for screens whose black pixels are off.
void applyPureBlack(ColourScheme& scheme);
