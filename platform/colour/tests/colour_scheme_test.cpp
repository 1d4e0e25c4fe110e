/*
 * Checks the colour schemes and the colour conversion beneath them. Fixed seeds pin exact values,
 * while a wider set of seeds from manySeeds checks rules that must hold for whatever colour a
 * person picks: readable text in the light, dark and pure black schemes, and a conversion that
 * gives each colour back.
 */
#include "platform/colour/colour_scheme.h"

#include "platform/colour/perceptual_colour.h"

#include <gtest/gtest.h>

#include <vector>

namespace {

// Six chosen colours, among them greys and near black, where hue means little, and a grid with the
// levels 0, 85, 170 and 255 per channel: 4 * 4 * 4 = 64 more.
std::vector<uint32_t> manySeeds() {
    std::vector<uint32_t> seeds = {0xff000000, 0xffffffff, 0xff808080, 0xff010101, 0xffffff00, 0xff0000ff};
    for (uint32_t red = 0; red < 256; red += 85)
        for (uint32_t green = 0; green < 256; green += 85)
            for (uint32_t blue = 0; blue < 256; blue += 85)
                seeds.push_back(0xff000000 | red << 16 | green << 8 | blue);
    return seeds;
}

} // namespace

TEST(ColourScheme, KnownSeedsGiveTheirColours) {
    struct Case {
        uint32_t seed;
        bool dark;
        uint32_t primary, secondary, surface;
    };
    const Case cases[] = {
        {0xff4caf50, false, 0xff006e1c, 0xff42673f, 0xfff7fbf1},
        {0xff4caf50, true, 0xff78dc77, 0xffa8d1a1, 0xff10140f},
        {0xff2196f3, false, 0xff0061a4, 0xff416084, 0xfff8f9ff},
        {0xff2196f3, true, 0xff9ecaff, 0xffa9c9f2, 0xff111418},
        {0xffe91e63, false, 0xffb80049, 0xffa73451, 0xfffff8f7},
        {0xffe91e63, true, 0xffffb2be, 0xffffb2be, 0xff191112},
    };
    // Compares exact values, so a deliberate change of the scheme's tones or chromas needs new
    // numbers in the table. The trace names the seed and mode of a failing row.
    for (const Case& c : cases) {
        SCOPED_TRACE(testing::Message() << std::hex << c.seed << (c.dark ? " dark" : " light"));
        const ColourScheme scheme = colourScheme(c.seed, c.dark);
        EXPECT_EQ(scheme.primary, c.primary) << std::hex << scheme.primary;
        EXPECT_EQ(scheme.secondary, c.secondary) << std::hex << scheme.secondary;
        EXPECT_EQ(scheme.surface, c.surface) << std::hex << scheme.surface;
    }
}

TEST(ColourScheme, TextReadsOnWhatItStandsOn) {
    // Pointers to members let one table of pairs serve every scheme; a new role that carries text
    // needs only a row here.
    struct Pair {
        const char* name;
        uint32_t ColourScheme::*text;
        uint32_t ColourScheme::*ground;
    };
    using S = ColourScheme;
    const Pair pairs[] = {
        {"primary", &S::onPrimary, &S::primary},
        {"primaryContainer", &S::onPrimaryContainer, &S::primaryContainer},
        {"secondary", &S::onSecondary, &S::secondary},
        {"secondaryContainer", &S::onSecondaryContainer, &S::secondaryContainer},
        {"tertiary", &S::onTertiary, &S::tertiary},
        {"tertiaryContainer", &S::onTertiaryContainer, &S::tertiaryContainer},
        {"error", &S::onError, &S::error},
        {"errorContainer", &S::onErrorContainer, &S::errorContainer},
        {"surface", &S::onSurface, &S::surface},
        {"highest container", &S::onSurface, &S::surfaceContainerHighest},
        {"variant on highest container", &S::onSurfaceVariant, &S::surfaceContainerHighest},
        {"inverseSurface", &S::inverseOnSurface, &S::inverseSurface},
        {"inversePrimary", &S::inversePrimary, &S::inverseSurface},
        {"text button", &S::primary, &S::surfaceContainerHigh},
        {"error text", &S::error, &S::surfaceContainerHigh},
    };
    for (const uint32_t seed : manySeeds()) {
        // The third starts as an ordinary dark scheme, because applyPureBlack changes a scheme in
        // place. A failure prints the index: 0 is light, 1 dark, 2 pure black.
        ColourScheme schemes[] = {colourScheme(seed, false), colourScheme(seed, true),
                                  colourScheme(seed, true)};
        applyPureBlack(schemes[2]);
        for (const ColourScheme& scheme : schemes)
            for (const Pair& pair : pairs)
                EXPECT_GE(contrastRatio(scheme.*pair.text, scheme.*pair.ground), 4.5)
                    << pair.name << ", seed " << std::hex << seed << ", scheme " << &scheme - schemes;
    }
}

// Each channel may be off by one step, which leaves room for the search's tolerance and for
// rounding to 8 bits. The shifts 0, 8 and 16 leave alpha out.
TEST(PerceptualColour, EveryScreenColourComesBack) {
    for (const uint32_t colour : manySeeds()) {
        const uint32_t back = PerceptualColour::fromArgb(colour).toArgb();
        for (int shift = 0; shift < 24; shift += 8)
            EXPECT_NEAR(int(back >> shift & 0xff), int(colour >> shift & 0xff), 1)
                << std::hex << colour << " came back as " << back;
    }
}
