/*
 * Checks how configs, actions and texts of the dynamic UI are parsed, and how the banner, the
 * activity page and the tab action behave against a demo service. The parsing tests need no
 * fixture and feed JSON straight to the fromJson functions. The others run a test service and a
 * client, and script single replies with breakNext() before the load that is to receive them.
 */
#include "app/core/home_tabs.h"
#include "app/server_content/activities/activities.h"
#include "app/server_content/activities/activity_page.h"
#include "app/server_content/activities/home_promo_banner.h"
#include "app/server_content/activities/promotion_card.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

// The result is dereferenced unchecked, so the text must be valid JSON.
Json json(const char* text) { return *parseJson(QByteArray(text)); }

struct ActivitiesTest : testing::Test {
    // Declared before the client, which needs its origin; members are destroyed in reverse, so the
    // service also outlives the client.
    TestService service{{"--demo"}};
    TestClient client{service.origin(), {addActivities}};

    // Runs before the members are destroyed, so open pages close while client and service still
    // exist.
    ~ActivitiesTest() override { client.navigator.closeAll(); }
    std::unique_ptr<ActivityPage> open(const QString& key) {
        auto page = client.create<ActivityPage>("Kivora.Activities");
        // The key has to be set before load(), which fetches the page that it names.
        page->setProperty("configKey", key);
        page->loading()->reset();
        page->load(true);
        // The task of load() is not awaited; the end of loading is the sign that the page has its
        // result or its error.
        EXPECT_TRUE(waitUntil([&] { return !page->loading()->isLoading(); }));
        return page;
    }
};

} // namespace

TEST(DynamicUi, LeavesOutWhatCannotBeUsedAndKeepsTheRest) {
    const auto blockCount = [](const char* data) {
        return DynamicUiConfig::fromJson(json(data), "k", {})->blocks.size();
    };
    // The number is how many blocks remain. A config without a "blocks" list is itself read as one
    // block, but an empty list wins over the fields beside it and gives none. Plain http is
    // refused for an image on example.com and accepted on localhost.
    const std::pair<const char*, int> cases[] = {
        {R"({"blocks": [{"type": "divider"}, {"type": "text"}, {"type": "Banner", "title": "a"}]})", 1},
        {R"({"type": "banner", "title": "a"})", 1},
        {R"({"type": "banner", "title": "a", "blocks": []})", 0},
        {R"({"blocks": [{"type": "image", "image": "http://example.com/a.jpg"}]})", 0},
        {R"({"blocks": [{"type": "image", "image": "http://localhost:80/a.jpg"}]})", 1},
        {R"({"blocks": [{"type": "card", "title": {"en": " "}}, {"type": "card", "title": {"en": 3}}]})", 1},
    };
    for (const auto& [data, count] : cases)
        EXPECT_EQ(blockCount(data), count) << data;

    const auto block = DynamicUiBlock::fromJson(json(
        R"({"type": "text", "text": "a", "background": "", "color": "#FF0000", "height": "nan", "foreground": "0x80112233"})"));
    EXPECT_FALSE(block->background) << "an empty colour is one that is there";
    EXPECT_FALSE(block->height);
    // 1e19 is a valid JSON number but beyond the range of a 64-bit signed integer, about 9.2e18,
    // so the height counts as missing instead of overflowing.
    EXPECT_FALSE(DynamicUiBlock::fromJson(json(R"({"type": "text", "text": "a", "height": 1e19})"))->height);
    // The colour is written with alpha first: in 0x80112233 the leading 80 is the alpha and 112233
    // the red, green and blue.
    EXPECT_EQ(block->foreground->alpha(), 0x80);
}

TEST(DynamicUi, ActionsLeadOnlyWhereTheyMay) {
    // A null pointer stands for an action that must be refused. The empty text of the search case
    // is different: that action is accepted and has an empty argument.
    const std::pair<const char*, const char*> cases[] = {
        {R"("https://example.com/a")", "https://example.com/a"},
        {R"("file:///etc/passwd")", nullptr},
        {R"({"type": "page", "key": "film-night"})", "film-night"},
        {R"({"type": "page", "key": ".."})", nullptr},
        {R"({"type": "room", "code": "12-34"})", nullptr},
        {R"({"type": "room", "room_code": 520520})", "520520"},
        {R"({"type": "native", "key": "shutdown"})", nullptr},
        {R"({"type": "search"})", ""},
        {R"({"type": "tab", "index": " Source "})", "1"},
        {R"({"type": "tab", "index": 1.5})", nullptr},
        {R"({"type": "Close"})", nullptr},
    };
    for (const auto& [value, argument] : cases) {
        const auto action = DynamicUiAction::fromJson(json(value));
        // An ASSERT, so a wrong refusal or acceptance ends the test before the arguments are
        // compared.
        ASSERT_EQ(action.has_value(), argument != nullptr) << value;
        if (action)
            EXPECT_EQ(action->argument, argument) << value;
    }
}

TEST(DynamicUi, SpeaksThePersonsLanguageAndKnowsItsRevision) {
    // The blank French text is passed over. "zh" finds "zh_CN", and "en", which has no text, gets
    // the Chinese one and not the German.
    const auto text = DynamicUiText::fromJson(json(R"({"fr": " ", "zh_CN": "你好", "de": "Hallo"})"));
    EXPECT_EQ(text->localizedValue("zh"), "你好");
    EXPECT_EQ(text->localizedValue("en"), "你好") << "better than nothing";
    const auto revision = [](const char* meta) {
        return DynamicUiConfig::fromJson(Json::object(), "k", json(meta))->revision;
    };
    // 20:00 at +08:00 is 12:00 UTC, so both spellings mean one moment and must give one revision;
    // else a dismissed banner would return only because the service wrote its time differently.
    EXPECT_EQ(revision(R"({"updated_at": "2026-03-06T12:00:00Z"})"),
              revision(R"({"updated_at": "2026-03-06T20:00:00+08:00"})"));
    EXPECT_EQ(revision(R"({"revision": 3})"), "3");
}

TEST_F(ActivitiesTest, ABannerStaysClosedUntilThereIsANewOne) {
    auto banner = client.create<HomePromoBanner>("Kivora.Activities");
    ASSERT_TRUE(waitUntil([&] { return banner->block().isValid(); }));
    EXPECT_EQ(banner->block().toMap()["title"], "一起看《湖上的夜晚》");
    // The action travels as the view would send it, inside a QVariant out of the drawn map.
    banner->run(banner->block().toMap()["action"]);
    EXPECT_EQ(client.navigator.top()->arguments()["configKey"], "friday-night");

    banner->dismiss();
    // A finished load clears the flag in memory, so if the block stays away afterwards, that is
    // due to the stored revision.
    waitFor(banner->load(true));
    EXPECT_FALSE(banner->block().isValid());
    // Revision 2 differs from the one stored by dismiss(), so the banner may show again although
    // it is dismissible. The reply has no action, hence no such key in the map.
    service.breakNext({.path = "/api/dynamic_ui/home_promo_slot",
                       .status = 200,
                       .body = R"({"success": true, "data": {"type": "banner", "id": "friday", "title": "新",
                                   "dismissible": true}, "meta": {"revision": 2}})"});
    waitFor(banner->load(true));
    EXPECT_EQ(banner->block().toMap()["title"], "新");
    EXPECT_FALSE(banner->block().toMap().contains("action"));

    // Its last good copy outlives the service.
    service.breakNext({.path = "/api/dynamic_ui/home_promo_slot", .times = 2, .status = 500});
    waitFor(banner->load(true));
    EXPECT_TRUE(banner->block().isValid());
    // Asked without waiting for a load, so the new banner can have its block only from the last
    // good config that opened() takes over.
    EXPECT_TRUE(client.create<HomePromoBanner>("Kivora.Activities")->block().isValid()) << "at once";
}

TEST_F(ActivitiesTest, APageSaysWhatIsWrongWithIt) {
    EXPECT_EQ(open("..")->message(), "这个活动不存在或已下线");
    // Must stay ahead of the other pages, whose requests would count too. It shows that the key
    // ".." is refused before anything is sent.
    EXPECT_EQ(service.requestCount("/api/dynamic_ui"), 0);
    EXPECT_EQ(open("nothing")->message(), "这个活动不存在或已下线");
    const std::pair<const char*, const char*> replies[] = {
        {R"({"success": true, "data": {"blocks": [{"type": "text"}]}})", "内容还没配置好"},
        {R"({"success": true, "data": {"type": "text", "text": "a"}, "meta": {"enabled": false}})",
         "这个活动已下线"}};
    for (const auto& [body, message] : replies) {
        service.breakNext({.path = "/api/dynamic_ui/other", .status = 200, .body = body});
        EXPECT_EQ(open("other")->message(), message) << body;
    }
    // Status 200 with "success" false is a failed load, so the text is found in errorText() and
    // not in message().
    service.breakNext({.path = "/api/dynamic_ui/broken", .status = 200, .body = R"({"success": false})"});
    EXPECT_EQ(open("broken")->loading()->errorText(), "内容加载失败，请稍后重试");
    const auto page = open("friday-night");
    EXPECT_EQ(page->message(), "");
    EXPECT_EQ(page->title(), "周五电影夜");
    EXPECT_EQ(page->blocks().size(), 12);
    // The page is not opened again: its title has to follow the language from the config that it
    // already holds.
    client.language.setLocale("en_US");
    EXPECT_EQ(page->title(), "Film night");
}

TEST_F(ActivitiesTest, ATabIsShownOnTheHomePage) {
    client.navigator.show("ActivityPage", {{"configKey", "friday-night"}});
    // No tab has this index, so the check below fails if the signal never comes.
    int shown = -1;
    QObject::connect(&client.context.get<HomeTabs>(), &HomeTabs::homeTabRequested,
                     [&](int index) { shown = index; });
    // The task is not awaited, as the tab branch never suspends: the signal has been sent and the
    // pages are closed when the call returns.
    openPromotionCard(client.context, {DynamicUiActionType::tab, "2"});
    EXPECT_EQ(shown, 2);
    EXPECT_EQ(client.navigator.top(), nullptr);
}
