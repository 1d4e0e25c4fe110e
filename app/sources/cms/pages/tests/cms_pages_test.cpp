/*
 * Runs the pages against a test service and a test client, creating each page from QML as the app
 * would. The tests share one pattern: fill the store, make the service slow or let it fail for the
 * next request, act on the page, then wait for its state to settle. Most of them look for what may
 * go wrong between waits, such as a late answer that lands in the wrong list or a page that closes
 * too early.
 */
#include "app/sources/cms/cms.h"
#include "app/sources/cms/pages/cms_pages.h"
#include "app/sources/cms/pages/cms_source_page.h"
#include "app/sources/cms/pages/multi_source_search_page.h"
#include "app/sources/cms/pages/source_form.h"
#include "app/sources/cms/pages/subscription_sources_page.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QClipboard>
#include <QGuiApplication>
#include <gtest/gtest.h>

namespace {

// The order of the members matters: the client needs the origin of a running service, and the
// store comes out of the client's context.
struct CmsPagesTest : testing::Test {
    TestService service;
    TestClient client{service.origin(), {addCms, addCmsPages}};
    SearchSourceStore& store = client.context.get<SearchSourceStore>();
    QString lake = "/cms/lake/api.php/provide/vod";
    QString night = "/cms/night/api.php/provide/vod";

    // Gives the navigator a page by this name, so that opening a video leaves arguments that
    // openedVideo can read.
    CmsPagesTest() { client.navigator.add("VideoDetailPage", QUrl("qrc:/none")); }
    void addSource(const QString& name, const QString& path) {
        store.add(SearchSource::newRecord(name, service.origin() + path, false));
    }
    // Builds a small QML document from the class name and the properties: SourceForm with
    // "sourceId: 2" becomes "SourceForm {sourceId: 2}". The caller owns the page, and resetting
    // the pointer closes it.
    template <class Page> std::unique_ptr<Page> create(const QString& properties = {}) {
        const QString type = Page::staticMetaObject.className();
        return std::unique_ptr<Page>(qobject_cast<Page*>(
            client.create(("import Kivora.CmsPages\n" + type + " {" + properties + "}").toUtf8()).release()));
    }
    // Waits for rows, not just for the end of loading, so it is false for a list that stays empty
    // or fails.
    static bool show(PagedListModel* list) {
        list->loadMore();
        return waitUntil([list] { return !list->isLoading() && list->count() > 0; });
    }
    static QString titleAt(PagedListModel* list, int row) {
        const QVariant item = list->data(list->index(row), Qt::UserRole);
        return item.metaType().metaObject()->property(0).readOnGadget(item.constData()).toString();
    }
    QVariantMap openedVideo() const { return client.navigator.top()->arguments()["video"].toMap(); }
};

} // namespace

TEST_F(CmsPagesTest, APastedListIsThereAtOnceOnEveryPage) {
    // Created before the import, so that it has to learn of the new sources from the store while
    // it is open.
    const auto browser = create<CmsSourcePage>();
    EXPECT_EQ(browser->state(), CmsSourcePage::WithoutSource);
    const auto page = create<SubscriptionSourcesPage>();
    waitFor(page->importText(service.origin() + "/cms/sources.json"));
    EXPECT_EQ(client.notices.text(), "成功导入 3 个订阅源");
    EXPECT_TRUE(waitUntil([&] { return browser->state() == CmsSourcePage::Ready; }));
    EXPECT_EQ(browser->sourceName(), "湖畔影视");
    EXPECT_EQ(browser->categories().mid(0, 2), QStringList({"最近更新", "电影"}));
    waitFor(page->importText(service.origin() + "/cms/nothing.json"));
    // The status message stands alone, without the prefix for network errors.
    EXPECT_EQ(client.notices.text(), "请求失败，状态码: 404");

    ASSERT_TRUE(show(browser->videos()));
    browser->openVideo(0);
    EXPECT_EQ(openedVideo()["title"], "湖上的来信");
    EXPECT_TRUE(openedVideo()["videoUrl"].toString().startsWith("第1集$http"));
    EXPECT_EQ(openedVideo()["subtitle"], "电影 • HD");
}

TEST_F(CmsPagesTest, AnImportGoesOnWhenItsPageCloses) {
    // The delay keeps the request under way when the page is destroyed two steps later.
    service.breakNext({.path = "/cms/sources.json", .delayMs = 100});
    auto page = create<SubscriptionSourcesPage>();
    // Left unwaited on purpose; waiting would let the import end before the page closes.
    page->importText(service.origin() + "/cms/sources.json");
    page.reset();
    EXPECT_TRUE(waitUntil([&] { return store.sources().size() == 3; }));
}

TEST_F(CmsPagesTest, TestsSourcesAndKeepsWhatTheyAnswered) {
    addSource("湖畔", lake);
    addSource("没有", "/nowhere");
    const auto page = create<SubscriptionSourcesPage>();
    waitFor(page->testAllSources());
    // The second address leads nowhere: it was tested, so it counts in the total but not as
    // reachable.
    EXPECT_EQ(page->testSummary(), "可用 1/2");
    store.remove({store.sources()[1].id});
    // The result of the removed source no longer counts, so 1/2 becomes 1/1.
    EXPECT_EQ(page->testSummary(), "可用 1/1");
    page->copyAddress(store.sources()[0].id);
    EXPECT_EQ(QGuiApplication::clipboard()->text(), service.origin() + lake);
}

TEST_F(CmsPagesTest, ASourceNeedsANameOfItsOwnAndAnAddress) {
    addSource("A", lake);
    addSource("B", night);
    // Id 2 is "B", the second source added to a fresh store.
    const auto form = create<SourceForm>("sourceId: 2; nameMissing: 'no name'; urlMissing: 'no address'");
    EXPECT_EQ(form->name()->text(), "B");
    // Taken by the other source once the spaces are trimmed.
    form->name()->setText(" A ");
    form->url()->setText("  ");
    EXPECT_FALSE(form->save());
    // Both fields must report a problem, so the check may not stop at the first one.
    EXPECT_EQ(form->name()->problem().chinese, "该源名称已存在");
    EXPECT_EQ(form->url()->problem().chinese, "no address");
    // Its own name, which is no duplicate; the spaces must not reach the record.
    form->name()->setText(" B ");
    form->url()->setText(" https://b.example ");
    EXPECT_TRUE(form->save());
    EXPECT_EQ(store.sources()[1].record["url"], "https://b.example");
}

TEST_F(CmsPagesTest, WhatIsShownBelongsToTheChosenSource) {
    addSource("慢", lake);
    addSource("快", night);
    // Holds back the first source's answer for 300 ms, long enough to choose the second one
    // meanwhile.
    service.breakNext({.path = lake, .delayMs = 300});
    const auto page = create<CmsSourcePage>();
    EXPECT_EQ(page->state(), CmsSourcePage::Loading);
    page->selectSource(1);
    EXPECT_TRUE(waitUntil([&] { return page->state() == CmsSourcePage::Ready; }));
    // Outlasts the delay, so that the late answer has come in; the categories must still be those
    // of the second source.
    runFor(400);
    EXPECT_EQ(page->categories(), QStringList({"最近更新", "悬疑", "科幻", "默片"}));
    ASSERT_TRUE(show(page->videos()));
    EXPECT_EQ(page->videos()->count(), 30);

    // It stays chosen wherever it stands, and its videos stay, too.
    const PagedListModel* videos = page->videos();
    store.move(1, 0);
    EXPECT_EQ(page->sourceName(), "快");
    EXPECT_EQ(page->videos(), videos);
    // The stored index follows the chosen source from 1 to 0.
    EXPECT_EQ(client.preferences.integer("selected_source_index"), 0);

    // A refresh that fails leaves all as it is.
    service.breakNext({.path = night, .status = 500});
    page->refresh();
    EXPECT_TRUE(waitUntil([&] { return !page->isRefreshing(); }));
    EXPECT_EQ(page->state(), CmsSourcePage::Ready);
    EXPECT_EQ(client.notices.text(), "请求失败: HTTP 500: Internal Server Error");
    const int asked = service.requestCount(night);
    page->refresh();
    // A refresh that works asks the source twice.
    EXPECT_TRUE(waitUntil([&] { return service.requestCount(night) == asked + 2; }));

    // After the move the chosen source stands first, so this removes it and the one that is left
    // takes its place.
    store.remove({store.sources()[0].id});
    EXPECT_EQ(page->sourceName(), "慢");
    store.remove({store.sources()[0].id});
    EXPECT_EQ(page->state(), CmsSourcePage::WithoutSource);
}

TEST_F(CmsPagesTest, SearchesOneSourceAtATimeAndSaysWhatFailed) {
    service.addUser("li", "li@example.com", "secret1");
    waitFor(client.session.login("li", "secret1"));
    addSource("湖畔", lake);
    addSource("午夜", night);
    // The service's own list fails once; the person's sources must be offered all the same, and
    // the initial keyword searched for.
    service.breakNext({.path = "/api/search_sources", .status = 500});
    const auto page = create<MultiSourceSearchPage>("initialKeyword: '列车'");
    EXPECT_TRUE(page->isLoadingSources());
    EXPECT_TRUE(waitUntil([&] { return !page->isLoadingSources(); }));
    EXPECT_EQ(client.notices.text(), "加载搜索源失败: 500");
    EXPECT_EQ(page->engineNames(), QStringList({"湖畔", "午夜"}));
    ASSERT_TRUE(show(page->results()));
    EXPECT_EQ(page->results()->count(), 20);
    page->openResult(0);
    EXPECT_TRUE(openedVideo()["title"].toString().contains("列车"));

    // The first search is still waiting when another source is chosen with another word.
    service.breakNext({.path = lake, .delayMs = 200});
    page->search("来信");
    page->selectEngine(1, "夜航");
    EXPECT_TRUE(show(page->results()));
    // Longer than the 200 ms delay, so results of the abandoned search would have shown up by now.
    runFor(300);
    EXPECT_LT(page->results()->count(), 20);
    EXPECT_EQ(page->keyword(), "夜航");
    // Newest first, with the abandoned search and the initial keyword among them.
    EXPECT_EQ(page->recent()->words(), QStringList({"夜航", "来信", "列车"}));

    // The request itself succeeds, but the body holds no results, which has to be told as an error
    // of format.
    service.breakNext({.path = night, .status = 200, .body = R"({"code": 0})"});
    page->search("灯火");
    EXPECT_TRUE(waitUntil([&] { return !page->results()->errorText().isEmpty(); }));
    EXPECT_EQ(page->results()->errorText(), "搜索失败: 搜索结果格式错误");

    // The choice belongs to the name; the service reaches only what it knows.
    page->setEngineProxy(1, true);
    page->search("灯火");
    EXPECT_TRUE(show(page->results()));
    // Exactly one: the sources were added without the proxy, so the earlier searches went to them
    // directly.
    EXPECT_EQ(service.requestCount("/api/proxy_search"), 1);

    // Another list of sources keeps the chosen one.
    store.move(1, 0);
    // The chosen source moved from 1 to 0, and the selection went with it.
    EXPECT_EQ(page->selectedEngine(), 0);
    EXPECT_EQ(page->keyword(), "灯火");
}

TEST_F(CmsPagesTest, SuggestionsWaitForAPauseAndForNobodyWhoSearches) {
    waitFor(client.context.get<AppConfigProvider>().fetchFromServer());
    const auto page = create<MultiSourceSearchPage>();
    // Time passes only when the test advances it, so the pause can be measured exactly.
    auto& clock = static_cast<TestClock&>(client.context.get<Clock>());
    Suggestions* suggestions = page->suggestions();
    suggestions->suggest("湖");
    clock.advance(300ms);
    // Starts the pause anew: after the next 300 ms, 600 have passed in all but only 300 since this
    // word, so nothing is asked yet. The 200 ms after that make it 500, and the request goes out.
    suggestions->suggest("湖上");
    clock.advance(300ms);
    EXPECT_EQ(service.requestCount("/search-suggestions/"), 0);
    clock.advance(200ms);
    EXPECT_TRUE(waitUntil([&] { return !suggestions->words().isEmpty(); }));
    EXPECT_EQ(suggestions->words().first(), "湖上的来信");
    suggestions->suggest("海");
    // Drops the word that is still waiting; 600 ms are more than the pause, yet the count of
    // requests stays at 1.
    suggestions->dismiss();
    clock.advance(600ms);
    runFor(50);
    EXPECT_TRUE(suggestions->words().isEmpty());
    EXPECT_EQ(service.requestCount("/search-suggestions/"), 1);

    // The words of the day stay until somebody wants others.
    const QStringList shown = page->hotSearches()->shown();
    EXPECT_EQ(shown.size(), 3);
}
