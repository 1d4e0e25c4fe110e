/*
 * Checks an animation player inside a real window, and the frames it draws from. The player tests
 * set properties by name as QML does, then wait for status, frame changes or pixels, because
 * loading and playing go on in the event loop. Pictures come from local files and from a small
 * local HTTP server; the frame tests build their GIF bytes themselves and need no window.
 */
#include "app/ui/animation/animation_player.h"
#include "platform/http/tests/raw_server.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QQuickWindow>
#include <QSignalSpy>
#include <gtest/gtest.h>

namespace {

const QUrl kDragon = QUrl::fromLocalFile(KIVORA_ASSETS "/loading_animations/Dragon.json");
/// Red for 50 ms, then blue for 50 ms, 4 by 2 pixels.
const QByteArray kRedAndBlue =
    QByteArray::fromBase64("R0lGODlhBAACAPAAAP8AAAAAACH5BAAFAAAAIf8LTkVUU0NBUEUyLjADAQAAACwAAAAABAACAAACA4RvB"
                           "QAh+QQABQAAACwAAAAABAACAIAAAP"
                           "8AAAACA4RvBQA7");

class AnimationPlayerTest : public testing::Test {
protected:
    // The player is created outside the window, so it needs the content item as its parent to be
    // shown.
    AnimationPlayerTest() {
        window.resize(100, 100);
        window.setColor(Qt::white);
        window.show();
        player.reset(qobject_cast<AnimationPlayer*>(
            client.create("AnimationPlayer { width: 100; height: 100 }").release()));
        player->setParentItem(window.contentItem());
    }

    bool moves() { return movesWithin(20000); }
    // Resting can only be seen by waiting, so each call that succeeds costs the full 400 ms.
    bool rests() { return !movesWithin(400); }
    bool becomes(AnimationPlayer::Status status) {
        return waitUntil([&] { return player->status() == status; });
    }

    bool movesWithin(int milliseconds) {
        QSignalSpy frames(player.get(), &AnimationPlayer::currentFrameChanged);
        // Three changes are asked for, so that one or two late frames after a stop do not count as
        // moving.
        return waitUntil([&] { return frames.count() > 2; }, milliseconds);
    }

    // Members are destroyed in reverse order: the player goes first, while the window it sits in
    // and the client that made it still exist.
    TestClient client;
    RawServer server{[](const QByteArray& request) {
        return request.startsWith("GET /missing.gif") ? answer(404, {}) : answer(200, kRedAndBlue);
    }};
    QQuickWindow window;
    std::unique_ptr<AnimationPlayer> player;
};

} // namespace

TEST_F(AnimationPlayerTest, RunsOnlyWhileSomebodyCanSeeItMove) {
    player->setProperty("source", kDragon);
    ASSERT_TRUE(becomes(AnimationPlayer::Ready));
    EXPECT_TRUE(moves());
    EXPECT_EQ(player->implicitWidth(), 300);

    // Each function puts its reason in force with true and lifts it with false. Every reason is
    // lifted before the next is tried, so each must stop the player by itself.
    const std::pair<const char*, std::function<void(bool)>> reasons[] = {
        {"hidden", [&](bool on) { player->setVisible(!on); }},
        {"inside something hidden", [&](bool on) { window.contentItem()->setVisible(!on); }},
        {"window hidden", [&](bool on) { window.setVisible(!on); }},
        {"paused", [&](bool on) { player->setProperty("playing", !on); }},
        {"less motion", [&](bool on) { player->setProperty("still", on); }},
    };
    for (const auto& [name, stop] : reasons) {
        SCOPED_TRACE(name);
        stop(true);
        EXPECT_FALSE(player->isRunning());
        EXPECT_TRUE(rests());
        stop(false);
        EXPECT_TRUE(moves());
    }
    // With still set, the player settles on a frame that stands for the whole, here 90, rather
    // than on the one it had reached.
    player->setProperty("still", true);
    EXPECT_TRUE(waitUntil([&] { return player->currentFrame() == 90; }));
}

TEST_F(AnimationPlayerTest, PlaysFetchedPicturesAsOftenAsAsked) {
    player->setProperty("loops", 2);
    player->setProperty("fillMode", AnimationPlayer::PreserveAspectFit);
    QSignalSpy finished(player.get(), &AnimationPlayer::finished);
    player->setProperty("source", QUrl(server.url("/sticker.gif")));
    ASSERT_TRUE(waitUntil([&] { return finished.count() == 1; }));
    EXPECT_FALSE(player->property("playing").toBool());

    // After the second round the last picture stays, which is frame 1, the blue one.
    ASSERT_TRUE(waitUntil([&] { return player->currentFrame() == 1; }));
    const auto colourAt = [&](int x, int y) { return window.grabWindow().pixelColor(x, y); };
    // Fitted into 100 by 100, the 4 by 2 picture becomes 100 by 50 and covers y from 25 to 75, so
    // y = 10 shows the window. Cropped, it is 200 by 100 and covers that point too.
    EXPECT_EQ(colourAt(50, 50), QColor(Qt::blue));
    EXPECT_EQ(colourAt(50, 10), QColor(Qt::white));
    player->setProperty("fillMode", AnimationPlayer::PreserveAspectCrop);
    EXPECT_EQ(colourAt(50, 10), QColor(Qt::blue));
}

TEST(AnimationFrames, UnpackHugePicturesOnceAndKeepThemSmall) {
    // 4,000 by 4,000 pixels, of which each frame changes one.
    const auto number = [](int value) { return QByteArray(1, char(value & 0xff)) + char(value >> 8); };
    const auto frame = [&](int width, const QByteArray& pixels) {
        // GIF counts delays in hundredths of a second, so 7 means 70 ms a frame.
        return QByteArray::fromHex("21f90400") + number(7) + QByteArray::fromHex("00002c00000000") +
               number(width) + number(width) + QByteArray::fromHex("0002") + pixels;
    };
    const auto gif = [&](int width, int count) {
        QByteArray file =
            "GIF89a" + number(width) + number(width) + QByteArray::fromHex("800000ff0000000000");
        for (int i = 0; i < count; ++i)
            file += frame(1, QByteArray::fromHex("02440100"));
        return file + ';';
    };
    const auto frames = AnimationFrames::fromBytes(gif(4000, 4));
    EXPECT_EQ(frames->size(), QSize(4000, 4000));
    EXPECT_EQ(frames->count(), 4);
    EXPECT_EQ(frames->duration(), 4 * 70);
    // Frame 0 lasts until 70 ms, so 75 ms falls into frame 1.
    EXPECT_EQ(frames->frameAt(75), 1);
    EXPECT_EQ(frames->render(3, {100, 100}).size(), QSize(100, 100));
    const QImage again = frames->render(1, {100, 100});
    // Equal addresses mean that both images share one block of pixels. The first must stay alive
    // meanwhile, or a new image could get the same address by chance.
    EXPECT_TRUE(again.constBits() == frames->render(1, {100, 100}).constBits()) << "it is unpacked anew";
    const auto tooMany = AnimationFrames::fromBytes(gif(4000, 400));
    const QImage first = tooMany->render(0, {100, 100});
    EXPECT_TRUE(first.constBits() == tooMany->render(399, {100, 100}).constBits())
        << "only the first is shown";
    EXPECT_THROW(AnimationFrames::fromBytes(gif(30000, 1)), Failure);
    EXPECT_THROW(AnimationFrames::fromBytes(gif(6000, 1)), Failure) << "its first frame has one pixel";
}

TEST_F(AnimationPlayerTest, SaysWhenThereIsNothingToPlay) {
    const QUrl sources[] = {QUrl(server.url("/missing.gif")), QUrl("qrc:/no/such/file.json"),
                            QUrl::fromLocalFile(KIVORA_ASSETS "/icon/kivora.svg")};
    // Each source starts from a player that is Ready, so an Error cannot be left over from the
    // source before.
    for (const QUrl& source : sources) {
        player->setProperty("source", kDragon);
        ASSERT_TRUE(becomes(AnimationPlayer::Ready));
        player->setProperty("source", source);
        EXPECT_TRUE(becomes(AnimationPlayer::Error)) << qPrintable(source.toString());
        EXPECT_EQ(player->currentFrame(), -1);
    }
    player->setProperty("source", QUrl());
    EXPECT_EQ(player->status(), AnimationPlayer::Null);
}
