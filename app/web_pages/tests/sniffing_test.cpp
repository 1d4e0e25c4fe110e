#include "app/web_pages/tests/test_site.h"
#include "app/web_pages/video_sniff_session.h"
#include "app/web_pages/video_sniffer.h"
#include "tests/support/wait_for.h"

#include <QElapsedTimer>
#include <gtest/gtest.h>

namespace {
TestSite::Page script(const QByteArray& source) { return {"<body><script>" + source + "</script>"}; }

TestSite::Page playlist() { return {"#EXTM3U\n#EXT-X-ENDLIST\n", "text/plain"}; }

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
        {"/nothing", {"<p>Nothing to see here</p>"}},
        {"/several", script("for (const n of [1, 2]) fetch(`film/${n}.m3u8`)")},
    };
}
} // namespace

TEST(Sniffing, FindsAVideoHoweverAPageHidesIt) {
    TestSite site(hiddenVideos());
    SystemClock clock;
    VideoSniffSession session(clock);
    waitFor(session.prepare());
    const std::vector<std::pair<QString, QStringList>> cases{
        {"/direct", {"/film/one.mp4"}},   {"/waiting", {"/film/two.mp4"}}, {"/playlist", {"/film/list.m3u8"}},
        {"/frames", {"/deep/inner.mp4"}}, {"/worker", {"/film/w.m3u8"}},   {"/asked", {"/api/play?id=1"}},
        {"/fetched", {"/api/play?id=1"}}, {"/lazy", {"/film/lazy.mp4"}},   {"/redirected", {"/go/7"}},
    };
    for (const auto& [page, videos] : cases) {
        QElapsedTimer time;
        time.start();
        try {
            const VideoSniffResult found = waitFor(session.sniff(site.url(page)));
            EXPECT_EQ(found.url.toStdString(), site.url(videos.first()).toStdString());
        } catch (const std::exception& error) {
            ADD_FAILURE() << page.toStdString() << ": " << error.what();
        }
        RecordProperty(page.mid(1).toStdString(), int(time.elapsed()));
        printf("%s %lld\n", qPrintable(page), time.elapsed());
        EXPECT_LT(time.elapsed(), 10000) << page.toStdString();
    }
}
