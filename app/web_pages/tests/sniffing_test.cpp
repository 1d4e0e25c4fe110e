/*
 * Runs whole searches against a small local web site and compares the address each one reports
 * with the one its page was written to play. The pages sit in one table keyed by path, a TestSite
 * serves them, and the fixture gives each test its own site, clock and session. Searches are
 * coroutines that waitFor() sees to their end; where an error is expected, failure() turns it into
 * its message. The clock is the system's, so timeouts and pauses take real time.
 */
#include "app/web_pages/tests/test_site.h"
#include "app/web_pages/video_sniff_session.h"
#include "app/web_pages/video_sniffer.h"
#include "platform/web_view/opened_web_view.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {
TestSite::Page script(const QByteArray& source) { return {"<body><script>" + source + "</script>"}; }

// The type is plain text, so only the body shows that this is a playlist.
TestSite::Page playlist() { return {"#EXTM3U\n#EXT-X-ENDLIST\n", "text/plain"}; }

// Relative addresses resolve against the page that holds them: /frames opens /deep/frame, whose
// "inner" is /deep/inner, whose "inner.mp4" is /deep/inner.mp4. The films under /film have no
// entry and get a 404, since a search goes by what a page asks for.
std::map<QString, TestSite::Page> hiddenVideos() {
    return {
        {"/direct", {"<video src='film/one.mp4' autoplay></video>"}},
        {"/waiting", {"<video preload=none><source src='film/two.mp4'></video>"}},
        {"/playlist", script("fetch('film/list.m3u8')")},
        {"/frames", {"<iframe src='/deep/frame'></iframe>"}},
        {"/deep/frame", {"<iframe src='inner'></iframe>"}},
        {"/deep/inner", {"<video src='inner.mp4' autoplay></video>"}},
        {"/worker",
         script("new Worker(URL.createObjectURL(new Blob([`fetch('${location.origin}/film/w.m3u8')`])))")},
        {"/asked", script("const r = new XMLHttpRequest(); r.open('GET', 'api/play?id=1'); r.send()")},
        {"/fetched", script("fetch(new Request('api/play?id=1'))")},
        {"/api/play", playlist()},
        {"/lazy",
         {"<div id=player style='height:200px'></div><script>new IntersectionObserver(([seen]) => {"
          "if (seen.isIntersecting) player.innerHTML = '<video src=film/lazy.mp4 autoplay>' "
          "}).observe(player)"
          "</script>"}},
        {"/redirected", {"<video src='/go/7' autoplay></video>"}},
        {"/go/7", {"", "text/plain", "/film/seven.mp4"}},
        {"/busy", script("fetch('film/b.m3u8'); setInterval(() => fetch('more'), 50)")},
        {"/nothing", {"<p>Nothing to see here</p>"}},
        {"/broken-frame",
         {"<iframe src='http://nowhere.invalid/'></iframe><script>location = 'app-of-site:open';"
          "setTimeout(() => fetch('film/late.m3u8'), 1500)</script>"}},
        {"/goes-on", {"<script>location = '/direct'</script>"}},
        {"/several", script("for (const n of [1, 2]) fetch(`film/${n}.m3u8`)")},
    };
}

struct Searches : testing::Test {
    /// What the search fails with; empty when it finds something.
    QString failure(Task<VideoSniffResult> search) {
        try {
            waitFor(std::move(search));
            return {};
        } catch (const Failure& error) {
            return error.message();
        }
    }

    // Members are destroyed in reverse order, so the session goes before the clock it refers to.
    TestSite site{hiddenVideos()};
    SystemClock clock;
    VideoSniffSession session{clock};
};
} // namespace

TEST_F(Searches, FindAVideoHoweverItsPageHidesIt) {
    // /redirected expects the address the player asked for, not the one the site sends it on to.
    // /broken-frame has a frame that cannot load and a jump to a foreign scheme, yet the search
    // must last until its fetch after 1.5 seconds.
    const std::vector<std::pair<QString, QString>> cases{
        {"/direct", "/film/one.mp4"},         {"/waiting", "/film/two.mp4"}, {"/playlist", "/film/list.m3u8"},
        {"/frames", "/deep/inner.mp4"},       {"/worker", "/film/w.m3u8"},   {"/asked", "/api/play?id=1"},
        {"/fetched", "/api/play?id=1"},       {"/lazy", "/film/lazy.mp4"},   {"/redirected", "/go/7"},
        {"/broken-frame", "/film/late.m3u8"}, {"/goes-on", "/film/one.mp4"},
    };
    for (const auto& [page, video] : cases)
        EXPECT_EQ(waitFor(session.sniff(site.url(page))).url.toStdString(), site.url(video).toStdString());
}

TEST_F(Searches, EndWithWhatWentWrong) {
    EXPECT_EQ(failure(session.sniff(site.url("/nothing"), 1s)), "视频源解析超时: 1s");
    EXPECT_TRUE(failure(session.sniff("file:///etc/passwd")).startsWith("视频源解析失败: "));
    // These must come by way of pageFailed, whose message stands without the prefix of a failed
    // start.
    for (const char* page : {"http://nowhere.invalid/film", "http://127.0.0.1:1/film"})
        EXPECT_EQ(failure(session.sniff(page)), "网页无法打开") << page;

    // The second call cancels the first, which needs tasks that run as soon as they are called,
    // not when they are awaited.
    Task<VideoSniffResult> older = session.sniff(site.url("/nothing"));
    Task<VideoSniffResult> newer = session.sniff(site.url("/direct"));
    EXPECT_EQ(failure(std::move(older)), "视频源解析已取消");
    EXPECT_EQ(waitFor(std::move(newer)).url, site.url("/film/one.mp4"));
}

TEST_F(Searches, OutliveTheirBrowser) {
    waitFor(session.prepare());
    WebViewInstanceTracker::disposeEnvironment();
    // Lets the event loop hear that the browser has gone; the next search has to create it again.
    runFor(100);
    EXPECT_EQ(waitFor(session.sniff(site.url("/direct"))).url, site.url("/film/one.mp4"));
}

TEST_F(Searches, LeaveNoPageBehind) {
    waitFor(session.sniff(site.url("/busy")));
    // The search closes its page half a second after the first address, which leaves a second to
    // spare. A page still alive would then ask about ten more times in the next 500 ms.
    runFor(1500);
    const auto asked = site.requests.size();
    runFor(500);
    EXPECT_EQ(site.requests.size(), asked);
}

TEST_F(Searches, ListWhatComesRightAfterTheFirstAddress) {
    VideoSniffer sniffer(clock);
    QStringList found;
    QList<bool> busy;
    QObject::connect(&sniffer, &VideoSniffer::urlFound, [&](const QString& url) { found << url; });
    QObject::connect(&sniffer, &VideoSniffer::busyChanged, [&](bool isBusy) { busy << isBusy; });
    waitFor(sniffer.sniff(site.url("/several")));
    // sniff() returns with the first address; the second may come until the page is closed, which
    // busyChanged(false) tells. The list is not empty here, since sniff() itself emits true.
    EXPECT_TRUE(waitUntil([&] { return !busy.last(); }));
    // The two fetches may arrive in either order.
    found.sort();
    EXPECT_EQ(found, (QStringList{site.url("/film/1.m3u8"), site.url("/film/2.m3u8")}));
}
