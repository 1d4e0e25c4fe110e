/*
 * Tests the grouping of results by itself, then the two search pages against a test service that
 * plays the rule sites and the share search. The fixture starts the service first, then a client
 * that points at it, and reads the configuration before a page opens. Tests install the rules they
 * need; without any, the rule search ends empty. Since searches run on their own, the tests wait
 * for a state and use delayed replies to catch the states in between.
 */
#include "app/library/library.h"
#include "app/room/making/room_making.h"
#include "app/room/record/room_record.h"
#include "app/sources/netdisk/netdisk.h"
#include "app/sources/netdisk/pages/netdisk_pages.h"
#include "app/sources/plugins/plugins.h"
#include "app/sources/quark/quark.h"
#include "app/sources/video_search/anime_tab_page.h"
#include "app/sources/video_search/video_search.h"
#include "app/sources/video_search/video_search_page.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QClipboard>
#include <QGuiApplication>
#include <gtest/gtest.h>

namespace {

struct VideoSearchTest : testing::Test {
    TestService service;
    TestClient client{service.origin(),
                      {addLibrary, addRoomRecord, addRoomMaking, addQuark, addNetdisk, addNetdiskPages,
                       addPlugins, addVideoSearch}};
    PluginManager& plugins = client.context.get<PluginManager>();

    VideoSearchTest() {
        // Lets RuleSearch::open() put a page on the navigator whose name and arguments can be
        // checked without a player.
        client.navigator.add("AnimePlayerPage", QUrl("qrc:/nowhere.qml"));
        readConfiguration();
    }
    void readConfiguration() { waitFor(client.context.get<AppConfigProvider>().fetchFromServer(true)); }
    void install(std::initializer_list<const char*> names) {
        for (const char* name : names)
            waitFor(plugins.installFromRepository(name));
    }
    template <class Page> std::unique_ptr<Page> open() { return client.create<Page>("Kivora.VideoSearch"); }
    static QString titleOf(RuleSearch* found, int row) {
        return found->rows()->data(found->rows()->index(row, 0), Qt::UserRole).value<AnimeResultEntry>().name;
    }
    static bool hasEnded(VideoSearchPage& page) {
        return waitUntil([&] { return !page.rules()->isSearching() && !page.shares()->list()->isLoading(); });
    }
};

} // namespace

TEST(AnimeResults, AreGroupedByTheRuleThatFoundThem) {
    const auto labelOf = [](const QString& name) { return name.toUpper(); };
    // A rule that answered with nothing gets no group, and then there is none for everything
    // either.
    EXPECT_TRUE(buildAnimeResultGroups({{"a", {}}}, labelOf).empty());
    const auto groups = buildAnimeResultGroups({{"a", {}}, {"b", {{"x", "/1"}, {"y", "/2"}}}}, labelOf);
    ASSERT_EQ(groups.size(), 2u);
    EXPECT_EQ(groups[0].label, "全部");
    EXPECT_EQ(groups[1].label, "B");
    // Only one rule has hits, so the group for everything holds just the same two.
    EXPECT_EQ(groups[0].entries, groups[1].entries);
    EXPECT_EQ(groups[1].entries[1].url, "/2");
}

TEST_F(VideoSearchTest, ATitleIsFoundInAllRulesAndOpensWithItsOwn) {
    install({"hupan", "xinghe"});
    const auto page = open<AnimeTabPage>();
    RuleSearch* found = page->found();
    // Holds xinghe back, so the answer of hupan can be seen while the search still runs.
    service.breakNext({.path = "/rule-site/xinghe", .delayMs = 300});
    page->search("湖边四季");
    ASSERT_TRUE(waitUntil([&] { return found->count() > 0; }));
    EXPECT_TRUE(found->isSearching());
    service.breakNext({.path = "/rule-site/xinghe", .delayMs = 300});
    page->search(" 雪国特快 ");
    // Checked without a wait: search() clears the old results before it first waits.
    EXPECT_EQ(found->count(), 0);
    EXPECT_EQ(page->keyword(), "雪国特快") << "the newest word wins";
    ASSERT_TRUE(waitUntil([&] { return found->count() == 3; }));
    EXPECT_TRUE(found->isSearching());
    // Chosen while only hupan has answered; the answer of xinghe must not change the rows.
    found->showGroup("hupan");
    ASSERT_TRUE(waitUntil([&] { return !found->isSearching(); }));
    // Three hits from each rule; the groups are these two and the one for everything.
    EXPECT_EQ(found->count(), 6);
    EXPECT_EQ(found->groups()->rowCount(), 3);
    EXPECT_EQ(found->rows()->rowCount(), 3) << "the chosen source stays chosen";
    EXPECT_EQ(found->headingOf("xinghe"), "星河番剧 · 3");

    found->open(0);
    EXPECT_EQ(client.navigator.top()->name(), "AnimePlayerPage");
    const QVariantMap arguments = client.navigator.top()->arguments();
    EXPECT_EQ(arguments["pluginName"], "hupan");
    EXPECT_EQ(arguments["title"], "雪国特快");
    EXPECT_TRUE(arguments["url"].toString().startsWith(service.origin()));
    found->copyLink(0);
    EXPECT_EQ(QGuiApplication::clipboard()->text(), arguments["url"].toString());

    // Takes away the notice of the copied link, so the text below can only be the new one.
    client.notices.dismiss();
    waitFor(plugins.uninstall("hupan"));
    // The row outlives its rule, as results_ is not touched; the rule is looked up at each call.
    found->copyLink(0);
    EXPECT_EQ(client.notices.text(), "未找到插件: hupan");
    page->chooseAnotherWord();
    EXPECT_EQ(found->rows()->rowCount(), 0);
}

TEST_F(VideoSearchTest, OneWordIsLookedForEverywhere) {
    install({"hupan"});
    const auto page = open<VideoSearchPage>();
    page->search("  ");
    EXPECT_EQ(service.requestCount("/share-search/search"), 0);
    page->search("旧");
    page->search(" 湖边四季 ");
    EXPECT_EQ(page->recent()->words(), (QStringList{"湖边四季", "旧"}));
    ASSERT_TRUE(hasEnded(*page));
    EXPECT_EQ(page->tab(), VideoSearchPage::Rules);
    EXPECT_EQ(page->rules()->count(), 3);
    EXPECT_EQ(titleOf(page->rules(), 0), "湖边四季");
    // All that match are 23, but only the first page of 20 is in the list.
    EXPECT_EQ(page->shares()->total(), 23);
    EXPECT_EQ(page->shares()->list()->count(), 20);

    page->search("");
    EXPECT_EQ(page->rules()->count() + page->shares()->total(), 0);
    EXPECT_TRUE(hasEnded(*page));
    EXPECT_EQ(page->shares()->list()->count(), 0);
}

TEST_F(VideoSearchTest, SharesComeIntoViewWhenOnlyTheyHaveSomething) {
    // No rule is installed, so the rule search ends with a count of 0 and the page moves over.
    const auto page = open<VideoSearchPage>();
    page->search("湖边四季");
    EXPECT_TRUE(waitUntil([&] { return page->tab() == VideoSearchPage::Shares; }));

    const struct {
        int status;
        const char* body;
        const char* problem;
    } cases[] = {{503, "", "网盘搜索暂时不可用"},
                 {200, R"({"code": 500})", "网盘搜索暂时不可用"},
                 {200, "<html>", "网盘搜索失败：返回数据格式不正确"}};
    // A 503 and a code of 500 in a good reply both count as a refusal; a reply that is no JSON
    // gives the other text with its reason.
    for (const auto& each : cases) {
        service.breakNext({.path = "/share-search", .status = each.status, .body = each.body});
        page->search("湖");
        ASSERT_TRUE(hasEnded(*page));
        EXPECT_EQ(page->shares()->list()->errorText(), each.problem);
    }
}

TEST_F(VideoSearchTest, ASearchThatTheServiceTakesBackIsLeftOut) {
    // The page reads the features once, in opened(), so the client must have the new configuration
    // before that.
    service.changeConfiguration({{"features", QJsonObject{{"android", QJsonObject{{"pan_search", false}}}}}});
    readConfiguration();
    const auto page = open<VideoSearchPage>();
    EXPECT_TRUE(page->hasRules() && !page->hasShares());
    page->search("湖");
    ASSERT_TRUE(hasEnded(*page));
    EXPECT_EQ(service.requestCount("/share-search/search"), 0);
}
