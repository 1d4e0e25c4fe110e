#pragma once

#include <cstdint>

/**
 * A colour as the eye orders it: hue and chroma of the CAM16 appearance model, lightness of CIELAB.
 * Two colours of the same tone are equally light whatever their hue, so tones alone decide whether
 * a text can be read on a surface. Pure functions, callable from any thread.
 */
struct PerceptualColour {
    double hue = 0;    // degrees, 0 to 360
    double chroma = 0; // 0 is grey; the most colourful screen colours reach about 120
    double tone = 0;   // 0 is black, 100 white

    static PerceptualColour fromArgb(uint32_t argb);

    /// The opaque screen colour of exactly this hue and tone. Where a screen cannot show the chroma,
    /// it is the most colourful one that a screen can.
    uint32_t toArgb() const;
};

/// Contrast of two colours as the accessibility guidelines define it: 1 (none) to 21 (black on white).
double contrastRatio(uint32_t argb, uint32_t otherArgb);
