/*
 * Tests rules from the reading of their JSON to searches on a test service. The first tests call
 * plain functions with small rules and pages written here. The ones on the PluginsTest fixture run
 * a whole client against the service, and in them the order of steps matters: a stage builds on
 * the rules and files that earlier ones left.
 */
#include "app/core/app_config_provider.h"
#include "app/library/library.h"
#include "app/library/video_sources.h"
#include "app/settings/plugin_settings.h"
#include "app/sources/plugins/plugin_manager.h"
#include "app/sources/plugins/plugins.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QDir>

#include <gtest/gtest.h>

namespace {

// Has just the texts that a rule cannot do without, so the other keys show their defaults. One
// selector is XPath and the rest are CSS, which puts both kinds to use.
const Json lakeRule{{"api", "2"},
                    {"type", "anime"},
                    {"name", "lake"},
                    {"version", "1"},
                    {"baseURL", "https://lake.example/"},
                    {"searchURL", "https://lake.example:8443/find?q=@keyword&page=1"},
                    {"searchList", "li"},
                    {"searchName", "//b"},
                    {"searchResult", "a"},
                    {"chapterRoads", "ul"},
                    {"chapterResult", "a"}};

// Changes replace whole values. A null stays in the JSON as null, which fromJson() treats like a
// missing key.
RulePlugin ruleWith(const Json& changes = Json::object()) {
    Json json = lakeRule;
    json.update(changes);
    return RulePlugin::fromJson(json);
}

std::string textOf(const PluginSearchResult& result) {
    QStringList texts;
    for (const PluginSearchItem& item : result.items)
        texts << item.name + '=' + item.url;
    return texts.join(' ').toStdString();
}

// The order of the members matters: the client needs the origin of a running service, and
// `plugins` refers into the client's context. They are destroyed in reverse.
struct PluginsTest : testing::Test {
    TestService service;
    TestClient client{service.origin(), {addLibrary, addPlugins}};
    PluginManager& plugins = client.context.get<PluginManager>();

    void SetUp() override { waitFor(client.context.get<AppConfigProvider>().fetchFromServer()); }

    std::string search(const QString& keyword) {
        QStringList found;
        Stream<PluginSearchResult> results = plugins.searchAllParallel(keyword);
        while (const auto result = waitFor(results.next()))
            found << QStringLiteral("%1 %2").arg(result->pluginName).arg(result->items.size());
        // Results come in the order in which the sites answer, so they are sorted to compare them.
        found.sort();
        return found.join(", ").toStdString();
    }
    // Gives an empty text when the work succeeds, so comparing with "" tells whether it failed at
    // all.
    std::string failureOf(Task<> work) {
        try {
            waitFor(std::move(work));
        } catch (const Failure& failure) {
            return failure.message().toStdString();
        }
        return {};
    }
};

} // namespace

TEST(RulePlugin, ReadsAndWritesItsFile) {
    // "author" is not in the table and gets lost; the null displayName counts as missing, so the
    // title is the name.
    const RulePlugin rule = ruleWith({{"author", "xiaoyu"}, {"displayName", nullptr}});
    EXPECT_EQ(rule.title(), "lake");
    EXPECT_TRUE(rule.muliSources && rule.useNativePlayer);
    EXPECT_FALSE(rule.useWebview || rule.usePost);
    const Json written = rule.toJson();
    // One for each entry of the table in rule_plugin.cpp, defaults included. A new key there
    // changes this number.
    EXPECT_EQ(written.size(), 20);
    EXPECT_EQ(written.begin().key(), "api");
    EXPECT_EQ(RulePlugin::fromJson(written).toJson(), written);

    // A required text that is null, a number in place of a text, and a text in place of a bool.
    for (const Json& wrong : {Json{{"chapterRoads", nullptr}}, Json{{"api", 2}}, Json{{"usePost", "true"}}})
        EXPECT_THROW(ruleWith(wrong), Failure) << wrong;
    EXPECT_THROW(RulePlugin::fromJson(Json::array()), Failure);

    // "nul" fails as a device name, the others by their characters, their ends or their length of
    // zero.
    for (const char* name : {"", ".", "../lake", "a/b", "a\\b", "C:x", " a", "a.", "nul", "a\nb"})
        EXPECT_THROW(ruleFileName(name), Failure) << name;
    EXPECT_EQ(ruleFileName(QStringLiteral("湖畔 v1.2")), QStringLiteral("湖畔 v1.2.json"));
}

TEST(MarketPlugin, TellsWhatCanBeUpdated) {
    std::vector<MarketPlugin> offered;
    for (const char* entry :
         {R"({"name": "lake", "version": "1.2", "author": "li"})",
          R"({"name": "Beta", "version": "1", "type": "Movie"})", R"({"name": "aardvark"})"})
        offered.push_back(MarketPlugin::fromJson(*parseJson(QByteArray(entry))));
    EXPECT_THROW(MarketPlugin::fromJson({{"name", 3}}), Failure);
    // "own" is installed but not offered and still gets a row; "aardvark" is offered but not
    // installed.
    const std::vector<RulePlugin> installed{ruleWith({{"version", "1.1.9"}, {"displayName", "湖畔"}}),
                                            ruleWith({{"name", "own"}}), ruleWith({{"name", "Beta"}})};
    QStringList rows;
    for (const MarketPlugin& entry : marketEntries(offered, installed))
        rows << entry.title() + ' ' + entry.versionLabel() + ' ' + entry.typeLabel() +
                    (entry.hasUpdate() ? "!" : "");
    // What is installed comes first, so "aardvark" is last in spite of its name. 1.2 counts as
    // newer than 1.1.9, because the parts are compared as numbers and 2 is more than 1. Beta has
    // version 1 on both sides and gets no mark.
    EXPECT_EQ(rows.join(", "),
              QStringLiteral("Beta v1 影视, 湖畔 v1.1.9 → v1.2 动漫!, own v1 动漫, aardvark v 动漫"));
}

TEST(RulePlugin, LinksLeadWhereTheSiteMeans) {
    // The first four differ in where the slash stands, the next two take their scheme from the
    // site, and the last is already whole and keeps its http.
    const struct {
        const char* site;
        const char* link;
        const char* address;
    } cases[] = {
        {"https://a.example", "/v/1", "https://a.example/v/1"},
        {"https://a.example/", "/v/1", "https://a.example/v/1"},
        {"https://a.example/", "v/1", "https://a.example/v/1"},
        {"https://a.example/tv", "v/1", "https://a.example/tv/v/1"},
        {"https://a.example", "//b.example/1", "https://b.example/1"},
        {"http://a.example", "//b.example/1", "http://b.example/1"},
        {"https://a.example", "http://b.example/1", "http://b.example/1"},
    };
    for (const auto& [site, link, address] : cases)
        EXPECT_EQ(ruleWith({{"baseURL", site}}).addressOf(link), address) << site << ' ' << link;
    // Without a base the link becomes "/v/1", which is no web address.
    EXPECT_THROW(ruleWith({{"baseURL", ""}}).addressOf("v/1"), Failure);
    // addressOf() would leave this link on http; titleRequest() raises it because the site is on
    // https. In the next check the site is on http, and an "https" inside the query must change
    // nothing.
    EXPECT_EQ(titleRequest(ruleWith(), "http://lake.example/1").url, "https://lake.example/1");
    EXPECT_EQ(titleRequest(ruleWith({{"baseURL", "http://lake.example"}}), "/1?to=https").url,
              "http://lake.example/1?to=https");
}

TEST(RulePages, AsksAsTheRuleSays) {
    const HttpRequest get = searchRequest(ruleWith({{"userAgent", "lake/1"}}), QStringLiteral("山 & 湖"));
    // The space and the "&" of the keyword are encoded, so the query still has its two fields.
    EXPECT_EQ(get.url, "https://lake.example:8443/find?q=%E5%B1%B1%20%26%20%E6%B9%96&page=1");
    // The rule's baseURL already ends in a slash, and the request adds one.
    EXPECT_EQ(get.headers.value("Referer"), "https://lake.example//");
    EXPECT_EQ(get.headers.value("User-Agent"), "lake/1");
    const HttpRequest post = searchRequest(ruleWith({{"usePost", true}}), QStringLiteral("山 & 湖"));
    // The query has moved into the form, where the keyword stands decoded again, as it was typed.
    EXPECT_EQ(post.url, "https://lake.example:8443/find");
    EXPECT_TRUE(post.headers.value("User-Agent").startsWith("Mozilla/"));
    EXPECT_EQ(std::get<FormFields>(post.body), (FormFields{{"q", QStringLiteral("山 & 湖")}, {"page", "1"}}));
}

TEST(RulePages, ReadsResultsAndEpisodes) {
    const QString results =
        "<ul><li><b> One </b><a href='/1'>x</a><li><b> </b><a href=/2>y</a><li><b>Three</b>"
        "<a>z</a><li><b>Four</b><a href='/4'></a></ul>";
    // The second entry has a blank name and the third a link without href, so both are dropped.
    // The fourth stays although its link has no text, since the name comes from another selector.
    EXPECT_EQ(textOf(readSearchPage(ruleWith(), results)), "One=/1 Four=/4");
    // This XPath finds texts, not elements, so nothing is left to read.
    EXPECT_EQ(textOf(readSearchPage(ruleWith({{"searchList", "//li/b/text()"}}), results)), "");
    // A selector that cannot be parsed must fail, not look like a page without results.
    EXPECT_THROW(readSearchPage(ruleWith({{"searchList", "li["}}), results), Failure);

    const QString title =
        "<ul><a href=1>第 1\n集</a><a href=2> </a></ul><ul><a>none</a></ul><ul><a href=3>3</a></ul>";
    const auto lines = readTitlePage(ruleWith(), title);
    // The first list keeps one episode of two, as the other has a blank name. The second has no
    // address and is dropped, so the third list is numbered 2.
    ASSERT_EQ(lines.size(), 2);
    EXPECT_EQ(lines[0].episodeNames, QStringList(QStringLiteral("第1集")));
    EXPECT_EQ(lines[1].name, QStringLiteral("播放列表2"));
    EXPECT_EQ(lines[1].episodeUrls, QStringList("3"));
}

TEST_F(PluginsTest, InstallsRulesAndSearchesTheirSites) {
    // With no rules installed the stream must still end, or this would wait in vain.
    EXPECT_EQ(search("湖"), "");
    // Ends with the mirror off, so the installs below ask the repository directly.
    for (const bool isMirrored : {true, false}) {
        client.context.get<PluginSettings>().setMirrorEnabled(isMirrored);
        EXPECT_EQ(waitFor(plugins.listRepositoryPlugins()).size(), 3);
    }
    for (const char* name : {"hupan", "xinghe", "yingku"})
        waitFor(plugins.installFromRepository(name));
    EXPECT_EQ(client.context.get<VideoSources>().state("anime").ruleCount, 3);

    EXPECT_EQ(search("山 & 湖"), "hupan 3, xinghe 3, yingku 3");
    EXPECT_EQ(search("没有"), "");
    service.breakNext({.path = "/rule-site/hupan", .status = 404});
    // This page is well below the limit of 10,000,000 bytes, so it gets as far as the parser and
    // yields no result.
    service.breakNext({.path = "/rule-site/xinghe", .status = 200, .body = QByteArray(500'000, '<')});
    EXPECT_EQ(search("湖"), "yingku 3");

    // Neither one that never answers nor one that never ends holds up the others.
    service.breakNext({.path = "/rule-site/hupan", .delayMs = 60'000});
    // More than the 10,000,000 bytes that PluginHttpClient accepts, so this site fails by size
    // while the other is still silent.
    service.breakNext({.path = "/rule-site/xinghe", .status = 200, .body = QByteArray(10'500'000, ' ')});
    Stream<PluginSearchResult> results = plugins.searchAllParallel("湖");
    EXPECT_EQ(waitFor(results.next())->pluginName, "yingku");
    // Stays open because the silent site still holds the source of the stream.
    const auto end = results.next();
    runFor(300);
    EXPECT_FALSE(end.isDone());
    // Past the idle limit of 10 s but short of the 30 s for a whole request. The last search then
    // fails and lets go of the source, which ends the stream.
    client.clock.advance(11s);
    EXPECT_FALSE(waitFor(end));

    for (const char* name : {"hupan", "xinghe"}) {
        const auto lines = waitFor(plugins.fetchLines(name, "/title/x"));
        ASSERT_EQ(lines.size(), 2) << name;
        EXPECT_EQ(lines[0].episodeNames.first(), QStringLiteral("第1集"));
    }

    waitFor(plugins.uninstall("xinghe"));
    service.breakNext({.path = "/rule-repository/rules", .status = 500});
    EXPECT_EQ(failureOf(plugins.installFromRepository("xinghe")), "网站返回 500");
    // A name that would lead out of the rules folder must not install anything.
    EXPECT_NE(failureOf(plugins.installFromRepository("..")), "");

    // A second client on the same folder stands for a restart. The manager takes its folder when
    // it is made, so addPlugins() is left out of the list here and called after dataFolder is set.
    TestClient restarted{service.origin(), {addLibrary}};
    restarted.context.get<ProcessSettings>().dataFolder = client.context.get<ProcessSettings>().dataFolder;
    addPlugins(restarted.context);
    auto& kept = restarted.context.get<PluginManager>();
    waitFor(kept.ensureLoaded());
    // Three were installed and one was removed; the failed installs left nothing behind.
    EXPECT_EQ(kept.plugins().size(), 2);
}

TEST_F(PluginsTest, KeepsOneRuleOfEachName) {
    RulePlugin rule = ruleWith();
    waitFor(plugins.addPlugin(rule));
    EXPECT_EQ(failureOf(plugins.addPlugin(rule)), "已有同名插件: lake");
    // Here save() refuses, not addPlugin(), and the message names the rule that is in the way:
    // "lake", not "Lake".
    EXPECT_EQ(failureOf(plugins.addPlugin(ruleWith({{"name", "Lake"}}))), "已有同名插件: lake");
    rule.version = "2";
    waitFor(plugins.updatePlugin(rule));
    EXPECT_EQ(plugins.findPlugin("lake")->version, "2");
    EXPECT_EQ(plugins.findPlugin("Lake"), nullptr);

    // Somebody put it there under another name: the one that was saved last counts, and both go together.
    const QDir folder(client.context.get<ProcessSettings>().dataFolder + "/plugins");
    // The copy holds the same rule name inside, and that is what removeRule() goes by.
    ASSERT_TRUE(QFile::copy(folder.filePath("lake.json"), folder.filePath("a copy.json")));
    waitFor(plugins.updatePlugin(rule));
    // The update has written lake.json again and removed the copy.
    EXPECT_EQ(folder.entryList(QDir::Files), QStringList("lake.json"));
    waitFor(plugins.uninstall("lake"));
    EXPECT_TRUE(folder.entryList(QDir::Files).isEmpty());
    EXPECT_EQ(failureOf(plugins.updatePlugin(rule)), "未找到插件: lake");
    // No such rule is installed by now, so it is the slash that is refused, before a file is
    // written.
    rule.name = "a/b";
    EXPECT_NE(failureOf(plugins.addPlugin(rule)), "");
}
