/*
 * Builds small QML objects in a TestClient and checks that bound colours, texts, motion times and
 * fonts follow the client's settings. The tests change a setting in C++ and read the bound
 * property back, so a value that is read once and then kept would fail.
 */
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QFontDatabase>

#include <gtest/gtest.h>

TEST(Theme, GivesColoursAndTextsOfItsClient) {
    TestClient client;
    const auto item = client.create(R"(
        QtObject {
            property color colour: Theme.onPrimary
            property string label: AppStrings.text("设置", "Settings")
        })");
    EXPECT_EQ(item->property("colour").value<QColor>().rgb(), client.appearance.theme().colours.onPrimary);
    EXPECT_EQ(item->property("label"), "设置");
    client.language.setLocale("en_US");
    EXPECT_EQ(item->property("label"), "Settings");
}

TEST(Theme, FadesAndLeavesOutMotionWhereItIsNotWanted) {
    TestClient client;
    const auto item = client.create("QtObject { property color colour: Theme.surface; property int time: "
                                    "Motion.duration(250) }");
    const auto colour = [&] { return item->property("colour").value<QColor>(); };
    const QColor dark = colour();
    client.appearance.setThemeMode(AppThemeMode::Light);
    EXPECT_EQ(colour(), dark) << "the fade starts where the eye is";
    const QColor light = QColor::fromRgb(client.appearance.lightTheme().colours.surface);
    // The light colour is reached only when the fade has run, so it is waited for and not compared
    // at once.
    EXPECT_TRUE(waitUntil([&] { return colour() == light; }));

    EXPECT_EQ(item->property("time"), 250);
    client.theme.setMotionReduced(true);
    EXPECT_EQ(item->property("time"), 0);
    // With motion reduced the colour has to be there when the call returns, so nothing is waited
    // for.
    client.appearance.setThemeMode(AppThemeMode::Dark);
    EXPECT_EQ(colour(), dark);
}

TEST(Theme, LeavesATextItsSizeWhenOnlyTheWeightIsSaid) {
    TestClient client;
    const auto sizeOf = [&](const char* text) {
        return client.create(text)->property("font").value<QFont>().pixelSize();
    };
    // A weight that put the rest of the font back to its defaults would show here as another size.
    EXPECT_EQ(sizeOf("AppText { font.weight: Font.Bold }"), sizeOf("AppText {}"));
}

TEST(Theme, NeedsTwoWeightsOfTheChineseFont) {
    TestClient client;
    const auto text = client.create("Text { text: '放映室'; font.weight: Font.Medium }");
    EXPECT_LE(QFontDatabase::styles("Noto Sans CJK SC").size(), 2);
}
