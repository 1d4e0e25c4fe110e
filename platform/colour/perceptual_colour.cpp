/*
 * Turns screen colours into hue, chroma and tone and back, and measures contrast. Both ways pass
 * through linear sRGB on a scale of 0 to 100 and CIE XYZ; hue and chroma come from one shared
 * AppearanceModel, tone from luminance alone. The way back is a search: solve adjusts the model's
 * lightness until the luminance fits, and toArgb lowers the chroma around calls of solve until a
 * screen can show the colour. The model's values are set in its constructor and only read
 * afterwards, so threads can share it.
 */
#include "platform/colour/perceptual_colour.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <optional>

namespace {

using Triple = std::array<double, 3>;
using Matrix = std::array<Triple, 3>;

// Linear sRGB to CIE XYZ, XYZ to the cone responses of CAM16, and their inverses.
constexpr Matrix kXyzFromRgb = {
    {{0.41233895, 0.35762064, 0.18051042}, {0.2126, 0.7152, 0.0722}, {0.01932141, 0.11916382, 0.95034478}}};
constexpr Matrix kRgbFromXyz = {{{3.2413774792388685, -1.5376652402851851, -0.49885366846268053},
                                 {-0.9691452513005321, 1.8758853451067872, 0.04156585616912061},
                                 {0.05562093689691305, -0.20395524564742123, 1.0571799111220335}}};
// Each matrix and its inverse belong together: change one alone and a colour no longer survives
// the way there and back.
constexpr Matrix kConesFromXyz = {
    {{0.401288, 0.650173, -0.051461}, {-0.250268, 1.204414, 0.045854}, {-0.002079, 0.048952, 0.953127}}};
constexpr Matrix kXyzFromCones = {{{1.8620678550872327, -1.0112546305316843, 0.14918677544445175},
                                   {0.38752654323613717, 0.6214474419314753, -0.008973985167612518},
                                   {-0.015841498849333856, -0.03412293802851557, 1.0499644368778496}}};
constexpr Triple kWhite = {95.047, 100.0, 108.883};

Triple operator*(const Matrix& matrix, const Triple& v) {
    Triple result;
    for (int row = 0; row < 3; ++row)
        result[row] = matrix[row][0] * v[0] + matrix[row][1] * v[1] + matrix[row][2] * v[2];
    return result;
}

// A cube above tone 8 and a straight line up to it; both give about 0.886 at 8, so there is no
// jump. Tone 50 gives f = 66 / 116 and a luminance of about 18.4.
double luminanceOfTone(double tone) {
    const double f = (tone + 16) / 116;
    return tone > 8 ? 100 * f * f * f : tone * 2700 / 24389;
}

// The inverse of luminanceOfTone. At the limit the cube root is 6 / 29, and 116 * 6 / 29 - 16 = 8,
// the tone where the other function changes its formula.
double toneOfLuminance(double luminance) {
    const double y = luminance / 100;
    return y > 216.0 / 24389 ? 116 * std::cbrt(y) - 16 : y * 24389 / 27;
}

double linearChannel(uint32_t argb, int shift) {
    const double value = ((argb >> shift) & 0xff) / 255.0;
    return 100 * (value <= 0.040449936 ? value / 12.92 : std::pow((value + 0.055) / 1.055, 2.4));
}

// The clamp takes up the small overshoot that solve lets through and keeps the result within 0 to
// 255, so no channel spills into its neighbour in screenColour.
uint32_t screenChannel(double linear) {
    const double value = std::clamp(linear / 100, 0.0, 1.0);
    const double encoded = value <= 0.0031308 ? value * 12.92 : 1.055 * std::pow(value, 1 / 2.4) - 0.055;
    return static_cast<uint32_t>(std::lround(encoded * 255));
}

Triple linearRgb(uint32_t argb) {
    return {linearChannel(argb, 16), linearChannel(argb, 8), linearChannel(argb, 0)};
}

uint32_t screenColour(const Triple& rgb) {
    return 0xff000000u | screenChannel(rgb[0]) << 16 | screenChannel(rgb[1]) << 8 | screenChannel(rgb[2]);
}

/// CAM16 for a screen in an ordinarily lit room in front of a middle grey, with its published constants.
class AppearanceModel {
public:
    AppearanceModel() {
        const double background = luminanceOfTone(50);
        const double adapting = 200 / std::numbers::pi * background / 100;
        const double n = background / kWhite[1];
        const double k = 1 / (5 * adapting + 1);
        const double k4 = k * k * k * k;
        const double adaptation = 1 - std::exp((-adapting - 42) / 92) / 3.6;

        luminanceLevel_ = k4 * adapting + 0.1 * (1 - k4) * (1 - k4) * std::cbrt(5 * adapting);
        exponent_ = 0.69 * (1.48 + std::sqrt(n));
        induction_ = 0.725 / std::pow(n, 0.2);
        chromaScale_ = std::pow(1.64 - std::pow(0.29, n), 0.73);
        const Triple white = kConesFromXyz * kWhite;
        for (int i = 0; i < 3; ++i)
            discount_[i] = adaptation * 100 / white[i] + 1 - adaptation;
        // Has to come last: responses reads luminanceLevel_ and discount_, and achromatic reads
        // induction_.
        whiteResponse_ = achromatic(responses(kWhite));
    }

    struct HueAndChroma {
        double hue;
        double chroma;
    };

    HueAndChroma measure(const Triple& rgb) const {
        const Triple cones = responses(kXyzFromRgb * rgb);
        const double a = (11 * cones[0] - 12 * cones[1] + cones[2]) / 11;
        const double b = (cones[0] + cones[1] - 2 * cones[2]) / 9;
        const double hue = std::atan2(b, a);
        const double sum = (20 * cones[0] + 20 * cones[1] + 21 * cones[2]) / 20;
        // The 0.305 keeps the divisor above zero for black, whose responses are all 0 and whose
        // chroma becomes 0.
        const double t = eccentricity(hue) * std::hypot(a, b) / (sum + 0.305);
        const double lightness = std::pow(achromatic(cones) / whiteResponse_, exponent_);
        // The arc tangent gives -180 to 180 degrees, so -90 is returned as 270.
        const double degrees = hue * 180 / std::numbers::pi;
        return {degrees < 0 ? degrees + 360 : degrees,
                std::pow(t, 0.9) * chromaScale_ * std::sqrt(lightness)};
    }

    /// Linear sRGB of a hue in radians, a colourfulness relative to lightness, and a lightness of 0 to 1.
    Triple render(double hue, double relativeChroma, double lightness) const {
        // Undoes the last line of measure. The caller has already divided the chroma by the root
        // of the lightness, so that factor is missing here.
        const double t = std::pow(relativeChroma / chromaScale_, 1 / 0.9);
        const double p = whiteResponse_ * std::pow(lightness, 1 / exponent_) / induction_;
        const double cosine = std::cos(hue);
        const double sine = std::sin(hue);
        // In measure the divisor itself depends on a and b. Solved for their common length, the
        // formula gives this radius, and the angle splits it into the two.
        const double radius =
            23 * (p + 0.305) * t / (23 * eccentricity(hue) + 11 * t * cosine + 108 * t * sine);
        const double a = radius * cosine;
        const double b = radius * sine;
        const Triple cones = {(460 * p + 451 * a + 288 * b) / 1403, (460 * p - 891 * a - 261 * b) / 1403,
                              (460 * p - 220 * a - 6300 * b) / 1403};
        Triple light;
        for (int i = 0; i < 3; ++i) {
            // The compression in responses approaches 400 without reaching it, so the cap keeps
            // the divisor at 1 or more. The sign is put back afterwards because a fractional power
            // of a negative number is not a number.
            const double size = std::min(std::abs(cones[i]), 399.0);
            const double value = std::pow(27.13 * size / (400 - size), 1 / 0.42);
            light[i] = std::copysign(value, cones[i]) * 100 / luminanceLevel_ / discount_[i];
        }
        return kRgbFromXyz * (kXyzFromCones * light);
    }

private:
    Triple responses(const Triple& xyz) const {
        Triple cones = kConesFromXyz * xyz;
        for (int i = 0; i < 3; ++i) {
            const double adapted = std::pow(luminanceLevel_ * discount_[i] * std::abs(cones[i]) / 100, 0.42);
            cones[i] = std::copysign(400 * adapted / (adapted + 27.13), cones[i]);
        }
        return cones;
    }

    double achromatic(const Triple& cones) const {
        return (2 * cones[0] + cones[1] + cones[2] / 20) * induction_;
    }

    double eccentricity(double hue) const {
        return 50000.0 / 13 * induction_ * 0.25 * (std::cos(hue + 2) + 3.8);
    }

    double luminanceLevel_;
    double exponent_;
    double induction_;
    double chromaScale_;
    Triple discount_;
    double whiteResponse_;
};

// A local static is built once, even when several threads come first together.
const AppearanceModel& model() {
    static const AppearanceModel instance;
    return instance;
}

/// The linear sRGB colour of a hue in radians, a chroma and a luminance; nothing if no screen shows it.
std::optional<Triple> solve(double hue, double chroma, double luminance) {
    // Luminance grows with about the square of lightness, so Newton's steps get there in a few rounds.
    // The tolerance is far below one step of a screen's brightness.
    double lightness = std::sqrt(luminance) * 0.11;
    Triple rgb;
    for (int round = 0; round < 5; ++round) {
        // Needs a luminance above 0, or this divides by zero; toArgb answers tone 0 before it gets
        // here.
        rgb = model().render(hue, chroma / std::sqrt(lightness), lightness);
        const double reached = (kXyzFromRgb * rgb)[1];
        if (reached <= 0)
            return {};
        if (std::abs(reached - luminance) < 0.002)
            break;
        // For a square law the slope is 2 * reached / lightness, and the error is divided by it.
        // With 25 wanted, 20 reached and a lightness of 0.55, the next one is 0.55 + 5 * 0.55 /
        // 40, about 0.619.
        lightness -= (reached - luminance) * lightness / (2 * reached);
    }
    // A channel outside the range means that the chroma is too high for this hue and luminance.
    // The margin above 100 forgives the search's remaining error for colours at the very edge.
    const auto [lowest, highest] = std::minmax_element(rgb.begin(), rgb.end());
    return *lowest >= 0 && *highest <= 100.01 ? std::optional(rgb) : std::nullopt;
}

} // namespace

PerceptualColour PerceptualColour::fromArgb(uint32_t argb) {
    const Triple rgb = linearRgb(argb);
    const auto [hue, chroma] = model().measure(rgb);
    return {hue, chroma, toneOfLuminance((kXyzFromRgb * rgb)[1])};
}

uint32_t PerceptualColour::toArgb() const {
    if (tone <= 0 || tone >= 100)
        return tone <= 0 ? 0xff000000u : 0xffffffffu;

    const double luminance = luminanceOfTone(tone);
    const double angle = hue * std::numbers::pi / 180;
    if (const auto rgb = solve(angle, chroma, luminance))
        return screenColour(*rgb);

    // Grey is the answer if no chroma tried below fits. Its equal channels have just this
    // luminance, because the weights of the luminance row add up to 1.
    Triple best = {luminance, luminance, luminance};
    double possible = 0;
    double impossible = chroma;
    // Keeps possible showable and impossible not, and halves the gap between them: from a chroma
    // of 120 it takes 17 rounds to get below 0.001.
    while (impossible - possible > 0.001) {
        const double middle = (possible + impossible) / 2;
        if (const auto rgb = solve(angle, middle, luminance)) {
            best = *rgb;
            possible = middle;
        } else {
            impossible = middle;
        }
    }
    return screenColour(best);
}

double contrastRatio(uint32_t argb, uint32_t otherArgb) {
    const double one = (kXyzFromRgb * linearRgb(argb))[1];
    const double other = (kXyzFromRgb * linearRgb(otherArgb))[1];
    return (std::max(one, other) + 5) / (std::min(one, other) + 5);
}
