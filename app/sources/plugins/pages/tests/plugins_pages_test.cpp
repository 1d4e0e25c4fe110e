/*
 * Runs the plugin pages against a local test service that plays the rule repository and the video
 * sites. Most tests install a rule, open a page through QML as the app would, and wait for its
 * state to settle before they look at it. Failures are brought about with breakNext(), which is
 * set just before the step that should meet them. The log and link helpers are tested without any
 * service.
 */
#include "app/core/app_config_provider.h"
#include "app/library/library.h"
#include "app/library/playback_progress_store.h"
#include "app/library/watch_history_store.h"
#include "app/room/making/room_making.h"
#include "app/room/making/source_room_form.h"
#include "app/room/record/room_record.h"
#include "app/sources/plugins/pages/anime_log.h"
#include "app/sources/plugins/pages/anime_player_page.h"
#include "app/sources/plugins/pages/direct_video_url.h"
#include "app/sources/plugins/pages/plugin_editor_page.h"
#include "app/sources/plugins/pages/plugin_market_page.h"
#include "app/sources/plugins/pages/plugins_pages.h"
#include "app/sources/plugins/plugin_manager.h"
#include "app/sources/plugins/plugins.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

// The order of the members matters: the client needs the service's address, and plugins refers
// into the client's context. Each test gets its own service and client, so nothing installed or
// watched carries over to the next.
struct PluginsPagesTest : testing::Test {
    TestService service{{"--demo"}};
    TestClient client{service.origin(),
                      {addLibrary, addRoomRecord, addRoomMaking, addPlugins, addPluginsPages}};
    PluginManager& plugins = client.context.get<PluginManager>();

    void SetUp() override {
        waitFor(client.context.get<AppConfigProvider>().fetchFromServer());
        waitFor(client.session.login("demo", "kivora-demo"));
    }

    QString titlePage(const char* site) const {
        return service.origin() + "/rule-site/" + QLatin1String(site) + "/title/lake";
    }
    // The values are pasted into QML between single quotes and so must not contain any. The result
    // is null when the QML can't be created or is not an AnimePlayerPage.
    std::unique_ptr<AnimePlayerPage> open(const char* site) {
        const QString qml = QStringLiteral("import Kivora.PluginsPages\n"
                                           "AnimePlayerPage { pluginName: '%1'; url: '%2'; title: 'Lake' }")
                                .arg(QLatin1String(site), titlePage(site));
        return std::unique_ptr<AnimePlayerPage>(
            qobject_cast<AnimePlayerPage*>(client.create(qml.toUtf8()).release()));
    }
    // Waits for both steps, reading the episodes and finding the video, and then compares the end
    // of the address. A film such as "12-6" stands for line and episode, so it tells which of them
    // was really chosen. False also when the wait runs out.
    static bool plays(AnimePlayerPage& page, const QString& film) {
        return waitUntil([&] { return !page.isLoading() && !page.isParsing(); }) &&
               page.videoUrl().endsWith("film=" + film);
    }
};

} // namespace

TEST(AnimeLog, FindsLinksAndTheirVideos) {
    // The failure at the end decides, although the line begins with a start.
    EXPECT_EQ(AnimeLog::kindOf("开始 … 失败"), AnimeLog::Error);
    EXPECT_EQ(AnimeLog::kindOf("✅ 发现链接: x"), AnimeLog::Success);
    EXPECT_EQ(AnimeLog::linkIn("🔍 https://a.example/1?x=2 ok"), "https://a.example/1?x=2");
    EXPECT_EQ(AnimeLog::linkIn("日志已清空"), "");

    // In turn: an encoded address with its own query, an empty "url" passed over for "v", an
    // address built from id and format, then an id without a type, a value that is no video, and
    // text that is no link. An empty video stands for no result.
    const struct {
        const char* link;
        const char* video;
    } cases[] = {
        {"https://p.example/?url=https%3A%2F%2Fa.example%2F1.m3u8%3Fk%3D1", "https://a.example/1.m3u8?k=1"},
        {"https://p.example/?url=&v=/files/a%2Bb.mp4", "/files/a+b.mp4"},
        {"https://p.example/player?id=42&format=flv", "https://p.example/videos/42.flv"},
        {"https://p.example/player?id=42", ""},
        {"https://p.example/?u=lake", ""},
        {"nonsense", ""},
    };
    for (const auto& [link, video] : cases)
        EXPECT_EQ(extractDirectVideoUrl(link).value_or(""), video) << link;
}

TEST_F(PluginsPagesTest, WhatAPageOpensOverItselfCanBeShown) {
    const QByteArray title = "AnimePlayerPage { id: title; pluginName: 'none'; url: '/1'; title: 'Lake' }\n";
    // The sheet and the dialogs need a page to refer to, so each is created beside one, held in a
    // property. Only their creation is tested.
    for (const QByteArray& view :
         {"property var log: AnimeLogSheetView { page: title; height: 500; width: 400 }\n" + title,
          "property var link: LinkAnalysisDialogView { page: title; link: 'a'; address: 'b' }\n" + title,
          QByteArray("PluginEditorPage { id: rule }\n"
                     "property var text: PluginExportDialogView { page: rule; json: '{}' }")})
        EXPECT_TRUE(client.create("import Kivora.PluginsPages\nItem {\n" + view + "}")) << view.toStdString();
}

TEST_F(PluginsPagesTest, ATitleGoesOnWhereItStopped) {
    waitFor(plugins.installFromRepository("hupan"));
    auto page = open("hupan");
    EXPECT_TRUE(plays(*page, "24-1")) << page->problem().toStdString();
    EXPECT_EQ(page->lines().size(), 2);
    EXPECT_EQ(page->episodeName(), "第1集");

    page->chooseLine(1);
    // Episodes count from 0, so 5 is the film "12-6". The second call comes before the first has
    // found its video, whose late answer must not win.
    page->playEpisode(4);
    page->playEpisode(5);
    EXPECT_TRUE(plays(*page, "12-6")) << "the newest choice wins";
    page->watched()->notePosition(61'000, 1'200'000);
    // Going to another episode and back starts at the beginning, although 61 seconds were noted.
    page->playEpisode(4);
    EXPECT_EQ(page->startPosition(), 0);
    page->playEpisode(5);
    EXPECT_EQ(page->startPosition(), 0);
    EXPECT_TRUE(plays(*page, "12-6"));

    page->watched()->notePosition(95'000, 1'200'000);
    // Searching again for the same episode keeps the place, unlike the change of episode above.
    page->searchAgain();
    EXPECT_TRUE(page->isGoingOn());
    EXPECT_TRUE(plays(*page, "12-6"));
    EXPECT_EQ(page->startPosition(), 95'000);
    for (const int line : {0, 1}) {
        page->chooseLine(line);
        page->playEpisode(5);
        EXPECT_EQ(page->startPosition(), 95'000) << "also on another server";
    }
    EXPECT_TRUE(plays(*page, "12-6"));
    // The old page is gone before the new one is made, so the line and the position can only come
    // from what was stored.
    page.reset();
    page = open("hupan");
    EXPECT_TRUE(plays(*page, "12-6")) << "in the line that was chosen";
    EXPECT_EQ(page->startPosition(), 95'000);
    const auto history = client.context.get<WatchHistoryStore>().load();
    // Several episodes were played, yet the title has one record, grouped by source, rule and
    // title.
    ASSERT_EQ(history.size(), 1);
    EXPECT_EQ(history[0].groupKey(), "anime:hupan:Lake");

    service.breakNext({.path = "/rule-site/hupan/title", .status = 404});
    page = open("hupan");
    EXPECT_TRUE(waitUntil([&] { return !page->isLoading(); }));
    EXPECT_EQ(page->problem(), "加载剧集失败: 网站返回 404");
    // This rule was never installed, so the page fails before it has any site to ask.
    page = open("xinghe");
    EXPECT_TRUE(waitUntil([&] { return !page->isLoading(); }));
    EXPECT_EQ(page->problem(), "未找到插件: xinghe");
}

// Without a list of episodes the title's own page is searched for the video, and its position must
// be stored and found like that of an episode.
TEST_F(PluginsPagesTest, AFilmWithoutEpisodesPlaysItsOwnPage) {
    waitFor(plugins.installFromRepository("yingku"));
    auto page = open("yingku");
    EXPECT_TRUE(plays(*page, "lake")) << page->problem().toStdString();
    page->watched()->notePosition(61'000, 1'200'000);
    page.reset();
    page = open("yingku");
    EXPECT_TRUE(plays(*page, "lake"));
    EXPECT_EQ(page->startPosition(), 61'000);
}

TEST_F(PluginsPagesTest, EpisodesBecomeARoom) {
    waitFor(plugins.installFromRepository("hupan"));
    const auto page = open("hupan");
    EXPECT_TRUE(plays(*page, "24-1"));
    page->chooseLine(1);
    page->createRoom();
    Route* dialog = client.navigator.top();
    ASSERT_NE(dialog, nullptr);
    auto* form = dialog->arguments()["form"].value<SourceRoomForm*>();
    Json room;
    QObject::connect(form, &SourceRoomForm::created, dialog,
                     [&](const QVariantMap& created) { room = variantToJson(created); });
    EXPECT_FALSE(form->canSubmit()) << "nothing is chosen yet";
    EXPECT_EQ(form->episodes()->current, 0) << "the other line has the same episode";
    // Positions in the list, chosen out of order: the third and the first episode. The third is
    // "12-3", whose page is broken below.
    form->episodes()->setChosen({2, 0});
    // The line is away for a moment.
    service.breakNext({.path = "/rule-site/hupan/play/12-3", .times = 3, .drop = true});
    form->submit();
    // The clock is moved on with each look, so that pauses measured by it come to an end during
    // the wait.
    const auto isMade = [&] {
        client.clock.advance(20ms);
        return !room.is_null();
    };
    EXPECT_TRUE(waitUntil(isMade)) << client.notices.text().toStdString();
    EXPECT_EQ(textAt(room, "tag"), "anime");
    // Both episodes are there, so the dropped connections left none out.
    EXPECT_EQ(listAt(room, "video_urls").size(), 2U);
}

TEST_F(PluginsPagesTest, RulesAreInstalledAndWritten) {
    const auto market = client.create<PluginMarketPage>("Kivora.PluginsPages");
    market->plugins()->loadMore();
    EXPECT_TRUE(waitUntil([&] { return market->plugins()->count() == 3; }));
    market->install("hupan");
    EXPECT_TRUE(waitUntil([&] { return market->busyName().isEmpty(); }));
    EXPECT_NE(plugins.findPlugin("hupan"), nullptr);
    // The rule's file and the mirror both have to fail, or the installation could still succeed by
    // the other way.
    service.breakNext({.path = "/rule-repository/rules/xinghe.json", .status = 500});
    service.breakNext({.path = "/rule-mirror", .status = 500});
    market->install("xinghe");
    EXPECT_TRUE(waitUntil([&] { return client.notices.text() == "安装失败: 网站返回 500"; }));

    const auto editor = client.create<PluginEditorPage>("Kivora.PluginsPages");
    std::optional<bool> isSaved;
    QObject::connect(editor.get(), &PluginEditorPage::closeRequested, [&](bool saved) { isSaved = saved; });
    editor->leave();
    // Reads the answer and empties it again, so that the later checks see only what comes after.
    EXPECT_EQ(std::exchange(isSaved, std::nullopt), false) << "there is nothing to lose";
    // Nothing is filled in, so this saves nothing and only makes the needed fields show their
    // problems, which fill() then looks for.
    editor->save();
    const auto fill = [&](PluginEditorPage::Section section) {
        for (const QVariant& field : editor->fieldsOf(section)) {
            auto* text = field.value<RuleField*>();
            EXPECT_EQ(text->problem().chinese.isEmpty(),
                      text->label() == "User-Agent" || text->label() == "Referer");
            text->setText(" x ");
        }
    };
    // Episodes is left out on purpose: its selectors are not needed, and saving must work without
    // them.
    for (const auto section : {PluginEditorPage::Basics, PluginEditorPage::Site, PluginEditorPage::Search})
        fill(section);
    // The export must be readable as a rule again, and " x " must arrive trimmed as "x".
    const std::optional<Json> exported = parseJson(editor->buildExportJson());
    ASSERT_TRUE(exported);
    EXPECT_EQ(RulePlugin::fromJson(*exported).name, "x");
    const auto later = client.create<PluginEditorPage>("Kivora.PluginsPages");
    // Carries the unsaved form over to a fresh page; equal exports show that no field has slipped
    // to another place.
    later->setEntries(editor->entries());
    EXPECT_EQ(later->buildExportJson(), editor->buildExportJson());
    editor->leave();
    EXPECT_FALSE(isSaved) << "the person is asked first";
    // Closing the question counts as a no: the editor stays open and can still save.
    client.navigator.top()->close();
    editor->save();
    EXPECT_TRUE(waitUntil([&] { return isSaved.has_value(); }));
    EXPECT_EQ(isSaved, true);
    // The rule is found under the name typed into the form.
    EXPECT_EQ(plugins.findPlugin("x")->searchList, "x");
}
