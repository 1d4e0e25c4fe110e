#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

TEST(Theme, GivesColoursAndTextsOfItsClient) {
    TestClient client;
    const auto item = client.create(R"(
        QtObject {
            property color colour: Theme.onPrimary
            property string label: AppStrings.text("设置", "Settings")
        })");
    EXPECT_EQ(item->property("colour").value<QColor>().rgb(), client.appearance.colours().onPrimary);
    EXPECT_EQ(item->property("label"), "设置");
    client.language.setLocale("en_US");
    EXPECT_EQ(item->property("label"), "Settings");
}
