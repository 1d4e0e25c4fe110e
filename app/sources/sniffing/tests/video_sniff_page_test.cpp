/*
 * Runs the sniffing page against a demo service and a small local web site. The tests cover the
 * sign-in check, which source gets selected, the limits of the list and the log, resuming a film,
 * and a failed search. Sources arrive asynchronously, so the tests wait for a state before they
 * compare details.
 */
#include "app/library/library.h"
#include "app/library/watch_history_store.h"
#include "app/player/video_page/watched_video.h"
#include "app/sources/sniffing/sniffing.h"
#include "app/sources/sniffing/video_sniff_page.h"
#include "app/web_pages/tests/test_site.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {
struct VideoSniffPageTest : testing::Test {
    TestService service{{"--demo"}};
    TestClient client{service.origin(), {addLibrary, addSniffing}};
    // "/film" yields three sources: one video element, then two playlists 200 ms later. "/wall"
    // requests 1500 playlists, more than either the source list or the log holds.
    TestSite site{{{"/film",
                    {"<video src=a.mp4 autoplay></video><script>setTimeout(() => {"
                     "fetch('b.m3u8'); fetch('c.m3u8') }, 200)</script>"}},
                   {"/wall", {"<script>for (let n = 0; n < 1500; ++n) fetch(n + '.m3u8')</script>"}}}};

    std::unique_ptr<VideoSniffPage> open(const QString& address) {
        return std::unique_ptr<VideoSniffPage>(qobject_cast<VideoSniffPage*>(
            client
                .create("import Kivora.Sniffing\nVideoSniffPage { pageAddress: '" + address.toUtf8() + "' }")
                .release()));
    }
};
} // namespace

TEST_F(VideoSniffPageTest, ListsWhatAPagePlaysAndChoosesThePlaylist) {
    // The spaces check the trimming: the log's first line below has the bare address. Nobody is
    // signed in yet, so the search that starts by itself ends in a problem.
    const auto page = open("  " + site.url("/film") + " ");
    EXPECT_TRUE(waitUntil([&] { return page->problem() == "请先登录账号再使用视频嗅探功能"; }));
    EXPECT_EQ(page->status(), "");
    EXPECT_TRUE(page->isNew());

    waitFor(client.session.login("demo", "kivora-demo"));
    page->startSniffing();
    EXPECT_EQ(page->problem(), "");
    EXPECT_EQ(page->status(), "正在嗅探…");
    EXPECT_FALSE(page->isNew());
    EXPECT_TRUE(waitUntil([&] { return page->sources()->rowCount() == 3; }));
    // a.mp4 came first and was selected, then lost its place to b.m3u8 as the first playlist.
    EXPECT_EQ(page->sources()->at(0), (FoundSource{site.url("/a.mp4"), false}));
    EXPECT_EQ(page->sources()->at(1), (FoundSource{site.url("/b.m3u8"), true}));
    EXPECT_EQ(page->status(), "已发现 3 个来源");
    // The sniffer runs on the client's clock, so the search ends when the test moves it, without a
    // real wait.
    client.clock.advance(1s);
    EXPECT_FALSE(page->isSniffing());
    EXPECT_EQ(page->log()->lines().first(), "开始解析: " + site.url("/film"));
}

TEST_F(VideoSniffPageTest, ListsNoMoreThanAnybodyReads) {
    waitFor(client.session.login("demo", "kivora-demo"));
    const auto page = open(site.url("/wall"));
    EXPECT_TRUE(waitUntil([&] { return page->isSniffing(); })) << "by itself";
    EXPECT_TRUE(waitUntil([&] { return page->sources()->rowCount() == 200; }));
    EXPECT_TRUE(waitUntil([&] { return page->log()->count() == 1000; }));
    // Leaves time for further requests, which must not push either count past its limit.
    runFor(200);
    EXPECT_EQ(page->sources()->rowCount(), 200);
    EXPECT_EQ(page->log()->count(), 1000);
}

TEST_F(VideoSniffPageTest, AFilmGoesOnWhereItWasLeft) {
    const auto page = open("");
    // The task lasts as long as the player page is open. The position is noted meanwhile, and
    // closing everything lets the task finish before the same address is played again. The second
    // run must start at 95'000 and must not add a second history entry.
    Task<> playing = page->playSource("http://films/a.mp4");
    client.navigator.top()->arguments()["watched"].value<WatchedVideo*>()->notePosition(95'000, 0);
    client.navigator.closeAll();
    waitFor(std::move(playing));
    page->playSource("http://films/a.mp4");
    EXPECT_EQ(client.navigator.top()->arguments()["video"].toMap()["startPosition"].toDouble(), 95'000);
    EXPECT_EQ(client.context.get<WatchHistoryStore>().load().size(), 1);
}

TEST_F(VideoSniffPageTest, SaysWhatWentWrong) {
    waitFor(client.session.login("demo", "kivora-demo"));
    // An address that is not a web page must end the search with a message, not leave it running.
    const auto page = open("ftp://a.example/film");
    EXPECT_TRUE(waitUntil([&] { return page->problem().startsWith("视频源解析失败: "); }));
    EXPECT_FALSE(page->isSniffing());
}
