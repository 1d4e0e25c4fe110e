/*
 * Drives the video page in a real window with mouse and keys, to show that cover, player,
 * favourites and episodes work together and that the keyboard stays with the film. The first test
 * plays two episodes from the demo service and then reads the saved place from the store. The
 * second loads no film and follows only where the focus goes when a menu opens and closes.
 */
#include "app/danmaku/danmaku.h"
#include "app/library/library.h"
#include "app/library/pages/library_pages.h"
#include "app/library/pages/video_detail_page.h"
#include "app/library/playback_progress_store.h"
#include "app/player/page/player.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QQuickItem>
#include <QQuickWindow>
#include <QTest>
#include <gtest/gtest.h>

namespace {

// Searches depth first, the item itself before its children, and returns the first match or null.
// A property that an item lacks reads as an invalid value, which equals no text, so items of any
// type can be passed.
const QQuickItem* itemWith(const char* property, const QString& value, const QQuickItem* around) {
    if (around->property(property) == value)
        return around;
    for (const QQuickItem* child : around->childItems())
        if (const QQuickItem* item = itemWith(property, value, child))
            return item;
    return nullptr;
}

} // namespace

TEST(VideoPage, PlaysOnceItsCoverIsPressedAndRemembersThePlace) {
    const TestService service({"--demo"});
    TestClient client{service.origin(), {addLibrary, addPlayer, addDanmaku, addLibraryPages}};
    const QString film = service.origin() + "/media/lake.mp4";
    // Both episodes play the same file. The query at the end gives the second an address of its
    // own.
    const QString series = "第1集$" + film + "#第2集$" + film + "?episode=2";
    const Json video{{"title", "湖"}, {"videoUrl", series}};
    auto root = client.create("import Kivora.LibraryPages\n"
                              "Window { width: 1000; height: 700; visible: true\n"
                              "VideoDetailPageView { anchors.fill: parent; video: (" +
                              jsonBytes(video) + ") } }");
    auto* window = qobject_cast<QQuickWindow*>(root.get());
    window->requestActivate();
    EXPECT_TRUE(QTest::qWaitForWindowActive(window));
    auto* page = root->findChild<VideoDetailPage*>();
    ASSERT_TRUE(page);
    // The player's own waits go by the client's clock.
    const auto comesTrue = [&](auto condition, int milliseconds = 20000) {
        return waitUntil(
            [&] {
                client.clock.advance(5ms);
                return condition();
            },
            milliseconds);
    };
    ASSERT_TRUE(comesTrue([&] { return page->player() && page->player()->duration() > 0ms; }));
    // Half a second in which a film that started by itself would be noticed.
    runFor(500);
    EXPECT_FALSE(page->player()->isPlaying()) << "nothing plays under a still picture";

    const auto* heart = itemWith("text", "收藏", window->contentItem());
    ASSERT_TRUE(heart);
    // The click lands 20 pixels inside the item's corner, mapped to the window because the item
    // sits deep in the page.
    QTest::mouseClick(window, Qt::LeftButton, {}, heart->mapToScene({20, 20}).toPoint());
    EXPECT_TRUE(comesTrue([&] { return page->watched()->isFavorite(); }));
    // The heart was clicked last. Had it kept the focus, the space would press it again and the
    // cover would stay.
    QTest::keyClick(window, Qt::Key_Space);
    EXPECT_FALSE(page->isCoverShown()) << "the keys belong to the player, not to the heart";
    ASSERT_TRUE(comesTrue([&] { return page->player()->position() > 1s; }));

    const auto* second = itemWith("accessibleName", "第2集", window->contentItem());
    ASSERT_TRUE(second);
    QTest::mouseClick(window, Qt::LeftButton, {}, second->mapToScene({20, 20}).toPoint());
    // The index changes before the film has played on, so the place is awaited too. 2.5 seconds
    // leave room above the one whole second expected of the saved record.
    ASSERT_TRUE(comesTrue([&] { return page->currentIndex() == 1 && page->player()->position() > 2500ms; }));
    EXPECT_TRUE(page->player()->isPlaying());
    QTest::keyClick(window, Qt::Key_Space);
    EXPECT_TRUE(comesTrue([&] { return !page->player()->isPlaying(); }));
    // Expecting false makes this wait run for its full two seconds, long enough to notice a space
    // that paused the film and also pressed the episode.
    EXPECT_FALSE(comesTrue([&] { return page->player()->isPlaying(); }, 2000))
        << "the keys belong to the player, not to the episode";
    // The page goes first, so the record read next is what outlives it. It is found under the play
    // text of the whole series, not under the address of one episode.
    root.reset();
    const Json saved = client.context.get<PlaybackProgressStore>().loadSavedPlaybackProgress(series);
    EXPECT_EQ(textAt(saved, "currentEpisode"), "第2集");
    EXPECT_GE(intAt(saved, "position"), 1);
}

TEST(VideoPage, TheKeysAreTheFilmsOnceAMenuBesideItIsClosed) {
    TestClient client{addLibrary, addPlayer};
    auto root =
        client.create("import Kivora.VideoPage\nimport Kivora.Player\n"
                      "Window { width: 1000; height: 700; visible: true\n"
                      "PlayerAbovePage { anchors.fill: parent; player: film; hasTitleBar: false\n"
                      "stage: VanteloVideoPlayer { id: film; objectName: 'film'; anchors.fill: parent }\n"
                      "OptionMenuButton { objectName: 'menu'; label: '线路'; selected: 0\n"
                      "options: [{index: 0, name: '一'}, {index: 1, name: '二'}] } } }");
    auto* window = qobject_cast<QQuickWindow*>(root.get());
    window->requestActivate();
    EXPECT_TRUE(QTest::qWaitForWindowActive(window));
    // The name has to be an objectName from the QML above, since the item found is used directly.
    const auto hasKeys = [&](const char* name) {
        return root->findChild<QQuickItem*>(name)->hasActiveFocus();
    };
    QTest::mouseClick(window, Qt::LeftButton, {},
                      root->findChild<QQuickItem*>("menu")->mapToScene({20, 20}).toPoint());
    // Once neither of the two has the focus, the open menu has taken it. An escape sent earlier
    // would not reach the menu.
    ASSERT_TRUE(waitUntil([&] { return !hasKeys("menu") && !hasKeys("film"); }));
    QTest::keyClick(window, Qt::Key_Escape);
    EXPECT_TRUE(waitUntil([&] { return hasKeys("film"); }));
}
