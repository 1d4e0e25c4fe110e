/*
 * Tests the exchange of source lists, the store, the reading and caching of replies, the search
 * results and the client. The last two tests run against a TestService on which single requests
 * can be made to fail. problemOf turns a thrown Failure into its text, so that messages can be
 * compared like values.
 */
#include "app/core/process_settings.h"
#include "app/sources/cms/cms.h"
#include "app/sources/cms/cms_search.h"
#include "app/sources/cms/cms_source_client.h"
#include "app/sources/cms/hot_searches.h"
#include "app/sources/cms/search_source_store.h"
#include "app/sources/cms/source_exchange.h"
#include "app/sources/cms/source_request.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QDirIterator>
#include <gtest/gtest.h>

namespace {

Json read(const char* text) { return parseJson(QByteArray(text)).value(); }

// Returns an empty text when the call succeeds. Exceptions that are no Failure go on and fail the
// test.
template <class Call> QString problemOf(Call&& call) {
    try {
        call();
    } catch (const Failure& failure) {
        return failure.message();
    }
    return {};
}

QStringList namesOf(const SearchSourceStore& store) {
    QStringList names;
    for (const SearchSource& source : store.sources())
        names.append(source.name());
    return names;
}

} // namespace

TEST(SourceExchangeTest, ReadsWhatFriendsSend) {
    // In the first text one of four entries counts: 7 is no text, B has no url and 3 is no object.
    // The fourth text is a single record outside a list, which is refused like the number 12.
    const struct {
        const char* text;
        const char* problem;
        size_t count;
    } cases[] = {
        {R"([{"name": "A", "url": "https://a.example"}, {"name": 7, "url": "x"}, {"name": "B"}, 3])", "", 1},
        {R"({"app": "other", "version": "9", "sources": [{"name": "A", "url": "a"}, {"name": "B", "url": "b"}]})",
         "", 2},
        {"12", "导入失败：未找到有效的订阅源", 0},
        {R"({"name": "A", "url": "a"})", "导入失败：未找到有效的订阅源", 0},
        {R"({"sources": {}})", "解析JSON失败：sources 不是一个列表", 0},
        {"[{", "解析JSON失败：内容不是有效的 JSON", 0}};
    for (const auto& one : cases) {
        size_t count = 0;
        EXPECT_EQ(problemOf([&] { count = importedSources(one.text).size(); }), one.problem) << one.text;
        EXPECT_EQ(count, one.count) << one.text;
    }
    // A record is built anew: use_proxy is taken over, x is dropped, and enabled becomes true
    // although the sender had it false.
    const std::vector<Json> records =
        importedSources(R"([{"name": "A", "url": "a", "use_proxy": false, "enabled": false, "x": 1}])");
    EXPECT_EQ(records.front(), read(R"({"name": "A", "url": "a", "use_proxy": false, "enabled": true,
                                        "is_custom": true})"));
}

TEST(SourceExchangeTest, AddressesKeepWhatElseIsInThem) {
    // The space and the & inside the value are encoded, so that they cannot split the query.
    EXPECT_EQ(withParameters("https://a.example/vod?key=1&pg=7#x", {{"pg", "2"}, {"wd", "湖 &"}}),
              "https://a.example/vod?key=1&pg=2&wd=%E6%B9%96%20%26");
    EXPECT_EQ(buildSourceTestUrl("https://a.example/vod"), "https://a.example/vod?ac=list");
    EXPECT_EQ(buildSourceTestUrl("https://a.example/vod?k=1&ac=x"), "https://a.example/vod?k=1&ac=x");
    EXPECT_TRUE(isWebLink("http://a.example/list.json"));
    EXPECT_FALSE(isWebLink("ftp://a.example"));
}

TEST(SearchSourceStoreTest, ABadRecordCostsOnlyItselfAndADamagedListIsKept) {
    TestClient client;
    // The 5 is skipped. Both records named A stay, since loading does not compare names, and they
    // get the ids 1 and 2.
    client.preferences.set("custom_search_sources",
                           R"([{"name": "A", "url": "a", "extra": 1}, 5, {"name": "A", "url": "a"}])");
    SearchSourceStore store(client.preferences);
    ASSERT_EQ(namesOf(store), QStringList({"A", "A"}));
    EXPECT_NE(store.sources()[0].id, store.sources()[1].id);
    // A is there already and the second C repeats the first, so one record is added and the list
    // is A, A, C.
    EXPECT_EQ(store.merge(importedSources(
                  R"([{"name": "A", "url": "b"}, {"name": "C", "url": "c"}, {"name": "C", "url": "d"}])")),
              1);
    // The second A becomes B, and moving index 2 to 0 turns A, B, C into C, A, B.
    store.replace(store.sources()[1].id, SearchSource::newRecord("B", "b", true));
    store.move(2, 0);
    const SearchSourceStore later(client.preferences);
    EXPECT_EQ(namesOf(later), QStringList({"C", "A", "B"}));
    // Loaded records are kept whole, so a field that the store does not know outlives the
    // rewrites.
    EXPECT_EQ(intAt(later.sources()[1].record, "extra"), 1);
    EXPECT_EQ(importedSources(exportDocument(later.sources(), client.clock.now())).size(), 3);

    client.preferences.set("custom_search_sources", "[{");
    SearchSourceStore damaged(client.preferences);
    EXPECT_FALSE(damaged.problem().isEmpty());
    damaged.add(SearchSource::newRecord("D", "d", false));
    EXPECT_EQ(client.preferences.text("damaged:custom_search_sources"), "[{");
}

TEST(CmsReplyTest, ReadsWhatSourcesWriteAndRefusesTheRest) {
    // Numbers may come as text and the other way round, a pagecount that cannot be read becomes 1,
    // and a picture with a file address gives no cover. The empty vod_content is not filled from
    // vod_blurb.
    const CmsReply reply =
        CmsReply::fromJson(read(R"({"code": "1", "page": "2", "pagecount": "x", "limit": 30, "class": null,
                 "list": [{"vod_id": "7", "vod_content": "", "vod_blurb": "b", "vod_pic": "file:///etc/passwd"}]})"));
    EXPECT_EQ(reply.code, 1);
    EXPECT_EQ(reply.page, 2);
    EXPECT_EQ(reply.pageCount, 1);
    EXPECT_EQ(reply.limit, "30");
    ASSERT_EQ(reply.list.size(), 1);
    EXPECT_EQ(reply.list[0].vodId, 7);
    EXPECT_EQ(reply.list[0].title(), "未知标题");
    EXPECT_EQ(reply.list[0].cover(), "");
    EXPECT_EQ(reply.list[0].record()["description"], "");
    EXPECT_EQ(CmsReply::fromJson(reply.toJson()).toJson(), reply.toJson());
    // Refused are an array at the top, a code with a decimal point, a list entry that is no
    // object, a list that is an object, and a msg that is no text.
    for (const char* text :
         {"[]", R"({"code": 1.0})", R"({"list": [1]})", R"({"list": {}})", R"({"msg": 1})"})
        EXPECT_EQ(problemOf([text] { CmsReply::fromJson(read(text)); }), "数据格式错误") << text;
}

TEST(CmsReplyTest, OnlyEpisodesOfTheWebArePlayed) {
    // $$$ parts the groups, # the episodes and $ a name from its address. A text with no foreign
    // address comes back as it was, even with a # at its end. Once an episode is dropped, one
    // group is left: in the fourth row the later one, in the fifth the earlier, since the later
    // has nothing to play.
    const struct {
        const char* given;
        const char* handedOn;
    } cases[] = {{"1$http://a/1#2$https://a/2#", "1$http://a/1#2$https://a/2#"},
                 {"1$file:///etc/passwd#2$https://a/2", "2$https://a/2"},
                 {"1$http://a/1$$$1$http://b/1", "1$http://a/1$$$1$http://b/1"},
                 {"1$http://a/1$$$1$ed2k://b#2$http://b/2", "2$http://b/2"},
                 {"1$http://a/1$$$1$ed2k://b", "1$http://a/1"},
                 {"https://a/film.mp4#", "https://a/film.mp4#"},
                 {"#", ""}};
    for (const auto& one : cases)
        EXPECT_EQ(playableList(one.given), one.handedOn) << one.given;
}

TEST(CmsReplyTest, StoriesAreShownWithoutTheirMarkup) {
    // The end of a paragraph becomes a line break, except after the last. The second text has <
    // and > but no tags, and must come through unchanged.
    const char* const cases[][2] = {
        {"<p>一条船&nbsp;&middot; <b>一盏灯</b>。</p><p>天亮之前。</p>", "一条船 · 一盏灯。\n天亮之前。"},
        {"湖上\n3 < 5 & 6 > 2", "湖上\n3 < 5 & 6 > 2"}};
    for (const auto& [given, shown] : cases)
        EXPECT_EQ(withoutMarkup(given), shown);
}

TEST(CmsReplyCacheTest, HoldsFiftyForHalfAnHour) {
    CmsReplyCache cache;
    // Sixty entries for fifty places: 0 to 9 are pushed out and 10 is the oldest left.
    for (int number = 0; number < 60; ++number)
        cache.put(QString::number(number), {}, 0min);
    EXPECT_EQ(cache.size(), 50);
    EXPECT_FALSE(cache.find("9"));
    EXPECT_FALSE(cache.find("10")->isExpired(30min + 59s));
    EXPECT_TRUE(cache.find("10")->isExpired(31min));
    // A put at 31 minutes also clears out the expired entries, so the new one stands alone.
    cache.put("new", {}, 31min);
    EXPECT_EQ(cache.size(), 1);
    EXPECT_EQ(cmsCacheKey("a", "info"), "f52ccdd60affb303ed446f537d955d6c");
    EXPECT_EQ(listParameters(std::nullopt, 2, "detail"), "{typeId: null, page: 2, pageSize: 30, ac: detail}");
    EXPECT_EQ(formatResourceCacheSize(1023), "1023B");
    EXPECT_EQ(formatResourceCacheSize(1536), "1.5KB");
}

TEST(CmsSearchTest, TellsWhatWasFound) {
    CmsSearchResults results;
    appendDirectResults(results,
                        read(R"({"code": 1, "list": [{"vod_id": 5, "vod_name": "湖上", "vod_sub": "又名",
        "vod_year": 2024, "vod_actor": "沈星河", "vod_blurb": "一条船。", "vod_play_url": "1$http://a/1"}]})"));
    appendProxyResults(results, read(R"({"list": [{"id": "6", "name": "海边", "play_url": null}]})"));
    appendProxyResults(results, read(R"({"list": null})"));
    ASSERT_EQ(results.size(), 2);
    EXPECT_TRUE(results[0].details.startsWith("标题: 湖上\n副标题: 又名\n\n类型: \n标签: \n演员: 沈星河\n"));
    EXPECT_TRUE(results[0].details.contains("\n年份: 2024\n"));
    EXPECT_EQ(results[0].summary(), "一条船。");
    EXPECT_EQ(results[1].title, "海边");
    EXPECT_EQ(results[1].playList, "#");
    EXPECT_EQ(summarizeResultDetails("演员:沈星河\n导演:程远山\n年份:2024"),
              "演员: 沈星河 · 导演: 程远山 · 2024");
    // In the last text the second record is bad. The size checked at the end shows that the first
    // was not added either.
    for (const char* text : {R"({"code": 0, "list": []})", R"({"code": 1})",
                             R"({"code": 1, "list": [{"vod_name": "a"}, {"vod_name": 5}]})"})
        EXPECT_EQ(problemOf([&] { appendDirectResults(results, read(text)); }), "搜索结果格式错误") << text;
    EXPECT_EQ(problemOf([&] { appendProxyResults(results, Json()); }), "搜索结果格式错误");
    EXPECT_EQ(results.size(), 2);
}

TEST(CmsSourceClientTest, RemembersAnswersForADayAndTellsWhatFails) {
    TestService service;
    TestClient client(service.origin(), {addCms});
    auto& sources = client.context.get<CmsSourceClient>();
    const QString path = "/cms/lake/api.php/provide/vod";
    const QString address = service.origin() + path + "?key=1";

    EXPECT_EQ(waitFor(sources.fetchInfo(address, false)).classes.size(), 5);
    const CmsReply films = waitFor(sources.fetchList(address, 1, 2, false));
    EXPECT_EQ(films.page, 2);
    EXPECT_EQ(films.list.size(), 30);
    EXPECT_EQ(films.list[0].typeId, 1);
    waitFor(sources.fetchList(address, 1, 2, false));
    // The info and the list made one request each; the repeated list is answered from the cache.
    // With true as the last argument the next call asks the service again.
    EXPECT_EQ(service.requestCount(path), 2);
    waitFor(sources.fetchList(address, 1, 2, true));
    EXPECT_EQ(service.requestCount(path), 3);

    // Another run of the client has the files.
    const QString folder = client.context.get<ProcessSettings>().dataFolder + "/resource_cache";
    // Two files for three requests: the forced answer goes into the file of the same list. The
    // files may appear after the call has returned, hence the wait.
    EXPECT_TRUE(waitUntil([&] { return QDir(folder).entryList(QDir::Files).size() == 2; }));
    EXPECT_GT(waitFor(sources.cacheSize()), 1000);
    TestClock clock(QDateTime::currentDateTime());
    CmsSourceClient later(client.http, clock, folder);
    // This client starts with nothing in memory, so an unchanged request count means that the
    // answer came from the folder.
    EXPECT_EQ(waitFor(later.fetchList(address, 1, 2, false)).list.size(), 30);
    EXPECT_EQ(service.requestCount(path), 3);
    clock.advance(25h);
    waitFor(later.fetchList(address, 1, 2, false));
    EXPECT_EQ(service.requestCount(path), 4);
    waitFor(later.clearAllCache());
    EXPECT_EQ(waitFor(later.cacheSize()), 0);

    const auto problem = [&](const QString& wanted) {
        // The true keeps a cached answer from hiding the failure.
        return problemOf([&] { waitFor(sources.fetchInfo(wanted, true)); });
    };
    service.breakNext({.path = path, .status = 500});
    EXPECT_EQ(problem(address), "请求失败: HTTP 500: Internal Server Error");
    service.breakNext({.path = path, .status = 200, .body = "<html>"});
    EXPECT_EQ(problem(address), "数据格式错误");
    EXPECT_EQ(problem(TestClient::nowhere), "网络连接失败，请检查网络设置");
    EXPECT_EQ(problem("file:///etc/passwd"), "HTTP请求失败");
}

TEST(HotSearchesTest, WordsComeFromTheHostThatTheServiceNames) {
    TestService service;
    TestClient client(service.origin(), {addCms});
    EXPECT_EQ(waitFor(fetchSuggestions(client.context, "湖")).first(), "湖的来信");
    // A failed request gives an empty list and no exception.
    service.breakNext({.path = "/search-suggestions/", .status = 500});
    EXPECT_TRUE(waitFor(fetchSuggestions(client.context, "湖")).isEmpty());
}
