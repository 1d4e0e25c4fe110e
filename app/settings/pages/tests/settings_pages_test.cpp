/*
 * Checks the text for cache sizes and the way the loading animation's settings return to their
 * defaults. The second test drives a real QML page and plays the person by closing what the page
 * opens.
 */
#include "app/settings/pages/settings_pages.h"

#include "app/settings/loading_animation_provider.h"
#include "app/settings/pages/player_settings_page.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

// Bytes are shown whole, larger units with two decimals. The unit is chosen before rounding: one
// byte short of 1 GB is 1023.999999 MB, which stays in MB and rounds to 1024.00.
TEST(PlayerSettings, SizesAsText) {
    EXPECT_EQ(formatCacheSize(1023), "1023B");
    EXPECT_EQ(formatCacheSize(1536), "1.50KB");
    EXPECT_EQ(formatCacheSize(1'073'741'823), "1024.00MB");
    EXPECT_EQ(formatCacheSize(1'073'741'824), "1.00GB");
}

TEST(LoadingAnimationSettings, GoBackToTheDefaultsOnceConfirmed) {
    TestClient client;
    auto& animation = client.context.get<LoadingAnimationProvider>();
    const QStringList catalogue = LoadingAnimationProvider::loadingAnimationCatalogue();
    ASSERT_EQ(catalogue.size(), 5);
    ASSERT_TRUE(catalogue.contains(LoadingAnimationProvider::defaultAsset));
    animation.setAssetPath(catalogue.first());
    animation.setText("");

    const auto page = client.create("import Kivora.SettingsPages\nLoadingAnimationSettingsPage {}");
    const auto answer = [&](const QVariant& pressed) {
        QMetaObject::invokeMethod(page.get(), "confirmRestoreDefaults");
        ASSERT_TRUE(client.navigator.top());
        client.navigator.top()->close(pressed);
    };
    // An empty answer must change nothing; the wait gives a mistaken reset time to show.
    answer({});
    runFor(50);
    EXPECT_EQ(animation.text(), "");
    answer(true);
    EXPECT_TRUE(waitUntil([&] { return client.notices.isShown(); }));
    EXPECT_EQ(animation.text(), "加载中...");
    EXPECT_EQ(animation.assetPath(), LoadingAnimationProvider::defaultAsset);
    EXPECT_EQ(client.notices.text(), "已恢复默认设置");
}

} // namespace
