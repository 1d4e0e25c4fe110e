/*
 * Checks that the settings stores start from their defaults, write changes to the preferences and
 * find them again. Several tests build a store, change it and then build a second one over the
 * same preferences, which stands for the next start of the program. Others put raw values in the
 * preferences first, to pin down how they are read. The home test also runs a local service,
 * because a tab depends on the configuration as well as on the stored choice.
 */
#include "app/settings/home_appearance.h"
#include "app/settings/home_settings_provider.h"
#include "app/settings/player_settings_provider.h"
#include "service/test_service.h"
#include "tests/support/core_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

// The order of members matters: the preferences need the folder's path and the secrets are built
// on the preferences. The key is the same 32 bytes whenever it is asked for, so what one provider
// stores another can read.
struct Stores {
    QTemporaryDir folder;
    Preferences preferences{folder.filePath("preferences.json")};
    Secrets secrets{preferences, [] { return QByteArray(32, 'k'); }};
};

TEST(PlayerSettings, StartWithTheirDefaultsAndKeepEachChange) {
    Stores stores;
    PlayerSettingsProvider settings(stores.preferences, stores.secrets);
    EXPECT_EQ(settings.playerCore(), PlayerCore::mediaKit);
    EXPECT_EQ(settings.seekJumpSeconds(), 10);
    EXPECT_FALSE(settings.enablePrecache());
    EXPECT_TRUE(settings.isHardwareDecodingActive());

    int changes = 0;
    QObject::connect(&settings, &PlayerSettingsProvider::changed, [&] { ++changes; });
    const QString signature = settings.playerSignature();
    settings.setSeekJumpSeconds(30);
    // Neither the repeated 30 nor "mono" may signal, so only the first of these three calls is
    // counted.
    settings.setSeekJumpSeconds(30);
    settings.setAudioOutputChannels("mono");
    EXPECT_EQ(changes, 1);
    // The length of a jump leaves the signature alone, whereas the decoder set next must alter it.
    EXPECT_EQ(settings.playerSignature(), signature);
    settings.setHardwareDecoder("no");
    EXPECT_FALSE(settings.isHardwareDecodingActive());
    EXPECT_NE(settings.playerSignature(), signature);

    const PlayerSettingsProvider next(stores.preferences, stores.secrets);
    EXPECT_EQ(next.seekJumpSeconds(), 30);
    EXPECT_EQ(next.hardwareDecoder(), "no");
}

TEST(PlayerSettings, TakeWhatOtherVersionsStored) {
    Stores stores;
    // These go in before the provider exists and past its setters. "mono", for one, must come out
    // as "auto-safe".
    stores.preferences.set("player_core_new_new", 7);
    stores.preferences.set("landscape_orientation", 5);
    stores.preferences.set("audio_output_channels", "mono");
    stores.preferences.set("enable_libass", "yes");
    const PlayerSettingsProvider settings(stores.preferences, stores.secrets);
    EXPECT_EQ(settings.playerCore(), PlayerCore::fvp);
    EXPECT_EQ(settings.landscapeOrientation(), LandscapeOrientation::landscapeLeft);
    EXPECT_EQ(settings.audioOutputChannels(), "auto-safe");
    EXPECT_TRUE(settings.enableLibass());
}

TEST(PlayerSettings, KeepATokenOfOnesOwnSecret) {
    Stores stores;
    // Only a token is stored, as plain text and without an address, so loading has to pair it with
    // the default address.
    stores.preferences.set("danmu_api_token", "of an older version");
    PlayerSettingsProvider settings(stores.preferences, stores.secrets);
    waitFor(settings.whenLoaded());
    EXPECT_EQ(settings.danmakuServer().baseUrl, DanmakuServerConfig::byDefault().baseUrl);
    EXPECT_EQ(settings.danmakuServer().token, "of an older version");

    const DanmakuServerConfig own{"https://comments.example", "my own token"};
    // Chosen before the stored one is known, the new one still wins.
    PlayerSettingsProvider next(stores.preferences, stores.secrets);
    waitFor(next.setDanmakuServer(own));
    EXPECT_EQ(next.danmakuServer(), own);
    // The plain text put there at the start of the test must be gone once a server has been set.
    EXPECT_FALSE(stores.preferences.value("danmu_api_token").is_string());

    PlayerSettingsProvider last(stores.preferences, stores.secrets);
    waitFor(last.whenLoaded());
    EXPECT_EQ(last.danmakuServer(), own);
}

TEST(HomeSettings, ShowATabThatTheServiceOffersAgain) {
    TestService service;
    SystemClock clock;
    QTemporaryDir folder;
    CoreClient client(service.origin(), folder.path());
    // True is stored, yet the first store below must answer false. A choice made after that has to
    // last.
    client.preferences.set("show_resource_hall", true);
    for (const char* page : {"CmsSourcePage", "EmbyHomePage", "AnimeTabPage"})
        client.navigator.add(page, QUrl("qrc:/page"));
    // Waits until the client has fetched the change, so the checks after a call see the new
    // configuration.
    const auto offer = [&](const char* feature, bool isOn) {
        service.changeConfiguration({{"features", QJsonObject{{"android", QJsonObject{{feature, isOn}}}}}});
        waitFor(client.config.fetchFromServer(true));
    };
    offer("emby", false);
    {
        // This store ends with the block, so the one built further down can learn of the two
        // choices only from the preferences.
        HomeSettingsProvider home(client.preferences, client.config, client.navigator);
        EXPECT_FALSE(home.showResourceHall()) << "hidden once for everyone";
        EXPECT_FALSE(home.showEmby());
        home.setShowResourceHall(true);
        home.setShowAnime(false);
    }
    offer("emby", true);
    const HomeSettingsProvider home(client.preferences, client.config, client.navigator);
    EXPECT_TRUE(home.showResourceHall());
    EXPECT_TRUE(home.showEmby());
    EXPECT_FALSE(home.showAnime());

    // The store already built must follow the new offer, and debug mode must show the tab although
    // the service still withholds it.
    offer("emby", false);
    EXPECT_FALSE(home.showEmby());
    client.config.setDebugModeActive();
    EXPECT_TRUE(home.showEmby());
}

TEST(HomeAppearance, IgnoreAStyleOfAnotherVersion) {
    Stores stores;
    // The 2 under this key must leave the style at splitTone, while a style set through the store
    // is read back by the next one.
    stores.preferences.set("home_wordmark_style_v1", 2);
    HomeAppearance values(stores.preferences);
    EXPECT_EQ(values.homeWordmarkStyle(), HomeWordmarkStyle::splitTone);
    values.setHomeWordmarkStyle(HomeWordmarkStyle::echo);
    EXPECT_EQ(HomeAppearance(stores.preferences).homeWordmarkStyle(), HomeWordmarkStyle::echo);
}

} // namespace
