/*
 * Plays real media files in a real player and checks what a person would notice: keys, pointer and
 * touch, window modes, subtitles, track choices, redirects and films in segments. The window tests
 * start from PlayingWindow, which loads a QML scene and waits until the film plays; the others
 * build a player state on a PlayerClient's context, set its address and call start(). Two kinds of
 * time are at work: tests push client.clock forward to let controls time out, while waitUntil
 * waits for what the player does at its own pace. Lists and subtitles that a test writes go into
 * the shared media folder, so they must be on disk before the player asks for them.
 */
#include "app/player/core/tests/test_media.h"
#include "app/player/page/room_player_handle.h"
#include "app/player/page/tests/player_client.h"
#include "tests/support/wait_for.h"

#include <QQmlContext>
#include <QQuickWindow>
#include <QtTest/QTest>
#include <gtest/gtest.h>

namespace {

/// A player that fills an active window and plays.
struct PlayingWindow {
    // Declared first and so destroyed last: the object below was created by this client's engine
    // and has to go before it.
    PlayerClient client;
    std::unique_ptr<QObject> object;
    // Both raw pointers are borrowed from the tree that object owns, and are good for as long as
    // it lives.
    QQuickWindow* window = nullptr;
    VanteloVideoPlayerState* player = nullptr;

    PlayingWindow() {
        // Has to be set before the scene is created, because the binding of videoUrl looks up this
        // name while the player is being built.
        client.engine.rootContext()->setContextProperty("address", testMediaFolder() + "/film.mp4");
        object = client.create(R"(
            import Kivora.Player
            Window {
                property alias player: player
                width: 900; height: 500; visible: true
                VanteloVideoPlayer { id: player; anchors.fill: parent; videoUrl: address }
            })");
        window = qobject_cast<QQuickWindow*>(object.get());
        player = object->property("player").value<VanteloVideoPlayerState*>();
        // Each look also moves the client's clock by 20 ms, so that whatever waits on that clock
        // while the film opens can go on.
        EXPECT_TRUE(waitUntil([&] {
            client.clock.advance(20ms);
            return player->opening()->isInitialized() && player->isPlaying();
        }));
        // Key presses go to the item with active focus, and there is none to count on before the
        // window is active.
        window->requestActivate();
        EXPECT_TRUE(waitUntil([&] { return window->isActive(); }));
    }
    bool becomes(bool playing) const {
        // Leaves client.clock alone, unlike the wait in the constructor, so that a test alone
        // decides how much of the controls' time has passed.
        return waitUntil([&] { return player->isPlaying() == playing; });
    }
};

TEST(PlayerPage, AnswersToKeysAndPointerAtOnce) {
    const PlayingWindow playing;
    auto& [client, object, window, player] = playing;
    const auto becomes = [&](bool isPlaying) { return playing.becomes(isPlaying); };
    // The film plays from the constructor on, so the first press must pause it.
    QTest::keyClick(window, Qt::Key_Space);
    EXPECT_TRUE(becomes(false));
    // The window is 900 wide, so x = 450 is at 0.5 of the width, in the middle third. There a
    // double click plays or pauses; below 300 or above 600 it would seek.
    QTest::mouseDClick(window, Qt::LeftButton, {}, {450, 200});
    EXPECT_TRUE(becomes(true));

    // Four seconds without any input is more than the controls stay up, which gives the pointer
    // move below something to bring back.
    client.clock.advance(4s);
    EXPECT_FALSE(player->overlay()->isShown());
    QTest::mouseMove(window, {460, 210});
    EXPECT_TRUE(waitUntil([&] { return player->overlay()->isShown(); }));
    // A click only hides them; in a room a stray one must not pause everybody.
    QTest::mouseClick(window, Qt::LeftButton, {}, {460, 210});
    // The click needs time on the clock before it counts as a single one. One second is used here,
    // not the four of the timeout above, so that the click is what hides the controls.
    client.clock.advance(1s);
    EXPECT_FALSE(player->overlay()->isShown());
    EXPECT_TRUE(player->isPlaying());

    // After its menus the keys are the player's again.
    QTest::mouseMove(window, {470, 215});
    EXPECT_TRUE(waitUntil([&] { return player->overlay()->isShown(); }));
    // An open menu is recognised by the focus having left the player.
    const auto isMenuOpen = [&] { return window->activeFocusItem() != player; };
    // The focus is looked at before each click, so that no further click is sent once the menu is
    // up. The clicks are repeated because the early ones may have no effect.
    EXPECT_TRUE(waitUntil([&] {
        // While their bar slides in it takes no clicks.
        if (!isMenuOpen())
            QTest::mouseClick(window, Qt::LeftButton, {}, {795, 475});
        return isMenuOpen();
    }));
    QTest::keyClick(window, Qt::Key_Escape);
    EXPECT_TRUE(waitUntil([&] { return window->activeFocusItem() == player; }));
    // The film has been playing since the double click, so a space that reaches the player pauses
    // it.
    QTest::keyClick(window, Qt::Key_Space);
    EXPECT_TRUE(becomes(false));

    // No key presses a button that the person has left, or that has gone.
    const auto isOnButton = [&] { return window->activeFocusItem() != player; };
    // The controls are still shown here, so one Tab is enough to reach a button. Further down they
    // are hidden, and the first Tab is spent on showing them.
    QTest::keyClick(window, Qt::Key_Tab);
    EXPECT_TRUE(isOnButton());
    // The press alone must bring the focus back to the player; the check comes before the release
    // on purpose.
    QTest::mousePress(window, Qt::LeftButton, {}, {460, 210});
    EXPECT_FALSE(isOnButton());
    QTest::mouseRelease(window, Qt::LeftButton, {}, {460, 210});
    // Lets the click count as a single one, which hides the controls again. The space after it
    // must resume the film and not press the button that had the focus.
    client.clock.advance(1s);
    QTest::keyClick(window, Qt::Key_Space);
    EXPECT_TRUE(becomes(true));
    EXPECT_TRUE(waitUntil([&] {
        // The first one only brings the buttons.
        QTest::keyClick(window, Qt::Key_Tab);
        return isOnButton();
    }));
    EXPECT_FALSE(player->activeFocusOnTab()) << "the film is no stop beside its buttons";
    // The controls do not time out while they are held, so the four seconds below count only after
    // the fading menu has let go of them.
    EXPECT_TRUE(waitUntil([&] { return !player->overlay()->isHeld(); })) << "the menu fades";
    client.clock.advance(4s);
    EXPECT_FALSE(player->overlay()->isShown());
    // With the controls gone the focus must be back on the player, or the next key would go to a
    // button that nobody sees.
    EXPECT_FALSE(isOnButton());

    // The one that tries again waits for its key after the others have gone.
    player->opening()->noteFailure("no line");
    // The failure brings up a button that takes the focus by itself, without any Tab.
    EXPECT_TRUE(waitUntil(isOnButton));
    // Shows the controls and lets them time out again. This time the focus must stay where it is,
    // because the button for trying again does not leave with them.
    player->overlay()->showControls();
    client.clock.advance(4s);
    EXPECT_FALSE(player->overlay()->isShown());
    EXPECT_TRUE(isOnButton());
}

TEST(PlayerPage, InFullScreenThePointerGoesWithTheControlBelowIt) {
    PlayingWindow playing;
    // Called straight on the player, since the way into full screen is not what is tested here.
    playing.player->toggleFullscreen();
    const auto isPointerShown = [&] { return playing.window->cursor().shape() != Qt::BlankCursor; };
    // Near the lower left corner, halfway up the left edge, and the middle of the picture. The
    // shape of the pointer depends on the item below it, so each place is tried on its own.
    for (const QPoint place : {QPoint(30, 475), QPoint(30, 250), QPoint(450, 250)}) {
        QTest::mouseMove(playing.window, place);
        EXPECT_TRUE(waitUntil(isPointerShown));
        QTest::qWait(200); // until the control is there
        // One pixel further, so that the window learns of the pointer again now that something may
        // have appeared beneath it.
        QTest::mouseMove(playing.window, place + QPoint(1, 1));
        playing.client.clock.advance(4s);
        // The clock has jumped once; the real second allowed here is for the new shape to reach
        // the window.
        EXPECT_TRUE(waitUntil([&] { return !isPointerShown(); }, 1000)) << place.x() << "," << place.y();
    }
}

TEST(PlayerPage, ATapWithAFingerShowsAndHidesTheControls) {
    PlayingWindow playing;
    QPointingDevice* const screen = QTest::createTouchDevice();
    const PlayerOverlay& overlay = *playing.player->overlay();
    // The controls must be hidden at the start, or the first tap would hide them instead of
    // showing them.
    playing.client.clock.advance(4s);
    EXPECT_FALSE(overlay.isShown());
    // isShown is the state expected after each tap. The place moves before use, so the taps land
    // at x = 400, 500 and 600.
    for (QPoint place(300, 200); bool isShown : {true, false, true}) {
        // Qt would take two taps at one place for a double click.
        place.rx() += 100;
        // The temporary sequence sends its events when it is destroyed at the end of the
        // statement, so press and release arrive as two separate events with 50 ms between them.
        QTest::touchEvent(playing.window, screen).press(0, place);
        QTest::qWait(50);
        QTest::touchEvent(playing.window, screen).release(0, place);
        QTest::qWait(50);
        // Until the clock moves on, the tap could still be the first half of a double one, so the
        // controls have to be in their old state.
        EXPECT_EQ(overlay.isShown(), !isShown) << "a second tap may follow";
        playing.client.clock.advance(1s);
        EXPECT_EQ(overlay.isShown(), isShown);
    }
}

TEST(PlayerPage, ADoubleClickOnAPausedFilmPlaysItOnce) {
    PlayingWindow playing;
    // Begins with a paused film: the first click of the pair resumes it, and the danger is that
    // the second takes that back.
    QTest::keyClick(playing.window, Qt::Key_Space);
    EXPECT_TRUE(playing.becomes(false));
    QTest::mouseMove(playing.window, {460, 240});
    QTest::qWait(300);
    // This is the exact middle of the 900 by 500 window. A single click there resumes the paused
    // film without any help from the clock.
    QTest::mouseClick(playing.window, Qt::LeftButton, {}, {450, 250});
    EXPECT_TRUE(playing.becomes(true));
    // QTest would leave the time of a double click between them.
    QTest::lastMouseTimestamp -= 400;
    QTest::mouseClick(playing.window, Qt::LeftButton, {}, {450, 250});
    // A wait that is meant to fail: for 300 ms the film must not be seen paused.
    EXPECT_FALSE(waitUntil([&] { return !playing.player->isPlaying(); }, 300));
}

TEST(PlayerPage, AWindowComesBackFromFullScreenByWayOfTheSmallOne) {
    PlayingWindow playing;
    const DesktopWindow& desktop = playing.client.desktop;
    // The desktop has to know the window before it can make it small and bring it back.
    playing.client.desktop.manage(playing.window);
    // Taken before either mode is entered, as this is the size that the window must have in the
    // end.
    const QSize before = playing.window->size();
    // Asks for both modes in the same look, so that a window that is small and in full screen at
    // once does not pass.
    const auto becomes = [&](bool isMini, bool isFullscreen) {
        return waitUntil([&] {
            playing.client.clock.advance(20ms);
            return desktop.isMini() == isMini && playing.player->isFullscreen() == isFullscreen;
        });
    };
    playing.player->toggleFullscreen();
    EXPECT_TRUE(becomes(false, true));
    // Goes from full screen straight to the small window, which has to end full screen on the way.
    playing.player->toggleMiniWindow();
    EXPECT_TRUE(becomes(true, false));
    playing.player->toggleMiniWindow();
    EXPECT_TRUE(becomes(false, false));
    // The window must return to its first size, not to that of the screen it filled in between.
    EXPECT_EQ(playing.window->size(), before);
}

TEST(PlayerPage, ASmallWindowIsMovedByItsPicture) {
    PlayingWindow playing;
    // Presses at x = 100, moves on in steps of 10 up to 190 and releases at 200. Whether the
    // player is seeking is read before the release, because that ends the drag.
    const auto seeks = [&] {
        QTest::mousePress(playing.window, Qt::LeftButton, {}, {100, 100});
        for (int x = 110; x < 200; x += 10)
            QTest::mouseMove(playing.window, {x, 100});
        const bool isDragging = playing.player->seeking()->isDragging();
        QTest::mouseRelease(playing.window, Qt::LeftButton, {}, {200, 100});
        return isDragging;
    };
    // In a window of normal size the same drag seeks, which shows that the false below comes from
    // the small window and not from a drag that is too short.
    EXPECT_TRUE(seeks());
    playing.client.desktop.manage(playing.window);
    playing.client.desktop.becomeMini({16, 9}, 480);
    EXPECT_FALSE(seeks());
}

TEST(PlayerPage, SubtitlesComeFromHostsInAnyCharset) {
    QFile words(testMediaFolder() + "/gbk.srt");
    ASSERT_TRUE(words.open(QIODevice::WriteOnly));
    // The four bytes are the GBK form of the text expected below and are not valid UTF-8, so a
    // reader that took the file for UTF-8 would show something else.
    words.write("1\n00:00:00,000 --> 00:00:20,000\n\xC4\xE3\xBA\xC3\n");
    // Closing writes out what is still in the buffer; the host must not hand out half a file.
    words.close();
    PlayerClient client;
    MediaHost host;
    for (const PlayerCore core : {PlayerCore::mediaKit, PlayerCore::fvp}) {
        // Set before the player is built, so that each pass tries the other core.
        client.settings.setPlayerCore(core);
        VanteloVideoPlayerState player;
        player.build(client.context);
        QStringList messages;
        QObject::connect(&player, &PlayerParameters::message, [&](const QString& text) { messages << text; });
        player.videoUrl = host.address("film.mp4");
        const auto subtitle = [](const QString& title, const QString& url) {
            return QVariantMap{{"title", title}, {"url", url}};
        };
        // Three offers, of which one may succeed: a real file from the host, a path on this
        // machine, and an address that holds a playlist instead of subtitles. That makes the "1/3"
        // expected below.
        player.subtitles = {subtitle("中文", host.address("gbk.srt")),
                            // A room must not make this client read its own files.
                            subtitle("秘密", words.fileName()), subtitle("网页", host.address("film.m3u8"))};
        player.start();
        const bool isSingle = core == PlayerCore::fvp;
        EXPECT_TRUE(waitUntil([&] { return messages.contains("外部字幕加载完成: 1/3"); })) << int(core);
        // The two refused files each leave a message with the mediaKit core. With fvp none is
        // expected, although the count still reads one of three.
        EXPECT_EQ(messages.filter("从URL加载字幕失败").size(), isSingle ? 0 : 2);
        EXPECT_EQ(player.subtitleFiles()->selected(), 0);
        // Collects the labels of all chosen rows, so comparing it with a list of one also proves
        // that no second row is marked.
        const auto chosen = [&] {
            QStringList labels;
            for (const QVariant& row : player.tracks()->subtitles())
                if (row.toMap()["isChosen"].toBool())
                    labels << row.toMap()["label"].toString();
            return labels;
        };
        EXPECT_TRUE(waitUntil([&] { return chosen() == QStringList{"中文"}; }));
        // There is none before the first picture.
        EXPECT_TRUE(waitUntil([&] { return player.core().state().position > 100ms; }));
        const Task<QVariant> text = player.videoOutput()->property("sub-text");
        EXPECT_EQ(waitFor(text).toString(), "你好");
        // "no" is the id that turns subtitles off; the menu then marks the row for it.
        player.tracks()->chooseSubtitle("no");
        EXPECT_TRUE(waitUntil([&] { return chosen() == QStringList{"关闭"}; }));
    }
}

TEST(PlayerPage, AnotherPlayerCanTakeOverTheChosenTracks) {
    PlayerClient client;
    RoomPlayerHandle::TrackNames names;
    // The passes come in pairs: one player chooses, and the next is handed the names and must end
    // with the same tracks. The second pair does it with subtitles off, since that is a choice to
    // be carried over, too.
    const std::pair<bool, const char*> players[] = {{true, "4"}, {false, "4"}, {true, "no"}, {false, "no"}};
    for (const auto& [isFirst, subtitles] : players) {
        HeardPlayer heard(client.context);
        auto& [player, handle, ends] = heard;
        player.videoUrl = testMediaFolder() + "/tracks.mkv";
        player.start();
        // Tracks are chosen by id, and the film has to be open before it has any.
        ASSERT_TRUE(waitUntil([&] { return player.opening()->isInitialized(); }));
        const BasePlayerCore& core = player.core();
        if (isFirst) {
            player.tracks()->chooseAudio("3");
            player.tracks()->chooseSubtitle(subtitles);
        } else {
            handle->chooseTracks(names);
        }
        EXPECT_TRUE(waitUntil(
            [&] { return core.currentAudioTrack() == "3" && core.currentSubtitleTrack() == subtitles; }));
        // Read after the wait above, so that the names describe tracks that are really playing.
        // They live outside the loop because the next pass needs them.
        names = handle->trackNames();
    }
}

TEST(PlayerPage, SubtitlesThatCouldNotBeLoadedAreThereOnceTheyHaveNewAddresses) {
    PlayerClient client;
    MediaHost host;
    const auto subtitle = [&host](const char* file) {
        return QVariantList{QVariantMap{{"title", "中文"}, {"url", host.address(file)}}};
    };
    VanteloVideoPlayerState player;
    player.build(client.context);
    QStringList messages;
    // Connected before start(), so that no message is missed.
    QObject::connect(&player, &PlayerParameters::message, [&](const QString& text) { messages << text; });
    player.videoUrl = host.address("film.mp4");
    player.subtitles = subtitle("missing.srt");
    player.start();
    EXPECT_TRUE(waitUntil([&] { return messages.contains("外部字幕加载完成: 0/1"); }));
    // Goes through the property system, unlike the plain assignments before start(), so that the
    // running player hears of the change.
    player.setProperty("subtitles", subtitle("words1.srt"));
    EXPECT_TRUE(waitUntil([&] { return messages.contains("外部字幕加载完成: 1/1"); }));
    EXPECT_EQ(player.subtitleFiles()->selected(), 0);
    // The new address takes the place of the failed one; an entry added beside it would make two.
    EXPECT_EQ(player.subtitleFiles()->entries().size(), 1u);
}

TEST(PlayerPage, TheNextEpisodeKeepsTheChosenTracks) {
    PlayerClient client;
    VanteloVideoPlayerState player;
    player.build(client.context);
    const QString film = testMediaFolder() + "/tracks.mkv";
    // The first two episodes are the same file, so a track id means the same in both. The third is
    // a film without those tracks.
    player.playlist = episodes({film, film, testMediaFolder() + "/film.mp4"});
    player.start();
    const auto runs = [&](auto condition) {
        return waitUntil([&] {
            client.clock.advance(20ms);
            return condition();
        });
    };
    const auto chosen = [](const QVariantList& rows) {
        for (const QVariant& row : rows)
            if (row.toMap()["isChosen"].toBool())
                return row.toMap()["id"].toString();
        return QString();
    };
    // Checks the chosen ids and also the words on the picture, because a menu can mark a track
    // that is not the one being shown. In this film the text of a track is its own id: track 4
    // says "4".
    const auto shows = [&](const QString& audio, const QString& subtitle, const QString& words) {
        return runs([&] {
            const QVariantList sounds = player.tracks()->audio();
            if (chosen(sounds) != audio || chosen(player.tracks()->subtitles()) != subtitle)
                return false;
            const Task<QVariant> text = player.videoOutput()->property("sub-text");
            try {
                return waitFor(text).toString() == words;
            } catch (const Failure&) {
                // A track that has just been chosen has nothing to say yet.
                return false;
            }
        });
    };
    EXPECT_TRUE(runs([&] { return player.opening()->isInitialized() && player.isPlaying(); }));
    // Each list begins with "auto" and "none".
    EXPECT_EQ(player.tracks()->audio().size(), 5);
    // Two fixed rows and five tracks make seven. A file that the person adds makes it eight, which
    // is how the checks below tell whether it is there.
    EXPECT_EQ(player.tracks()->subtitles().size(), 7);
    player.tracks()->chooseAudio("3");
    player.tracks()->chooseSubtitle("4");
    EXPECT_TRUE(shows("3", "4", "4"));

    // A file of the person's own belongs to its episode alone.
    player.subtitleFiles()->addFromUrl(testMediaFolder() + "/words2.srt");
    // The id of an added file is its place among the added ones, and words2.srt says "2".
    EXPECT_TRUE(shows("3", "external:0", "2"));
    // Back to a track of the film itself, as the added file would not exist in the next episode to
    // be chosen there.
    player.tracks()->chooseSubtitle("5");
    player.chooseNextEpisode();
    EXPECT_TRUE(runs([&] { return player.episodes()->currentIndex() == 1 && player.isPlaying(); }));
    EXPECT_TRUE(shows("3", "5", "5"));
    // Seven and not eight: the added file did not come along.
    EXPECT_EQ(player.tracks()->subtitles().size(), 7);
    player.choosePreviousEpisode();
    EXPECT_TRUE(runs([&] { return player.episodes()->currentIndex() == 0 && player.isPlaying(); }));
    // Back in the first episode the added file is in the list again.
    EXPECT_EQ(player.tracks()->subtitles().size(), 8);

    // One that has no such sound is heard all the same.
    player.jumpToEpisode(2);
    EXPECT_TRUE(runs([&] { return player.episodes()->currentIndex() == 2 && player.isPlaying(); }));
    // This film has no sound "3", so its own sound "1" must be chosen and not silence.
    EXPECT_TRUE(runs([&] { return chosen(player.tracks()->audio()) == "1"; }));
}

TEST(PlayerPage, ARedirectTakesNoSecretToAnotherHost) {
    PlayerClient client;
    MediaHost next;
    MediaHost host;
    // Sends those who ask the first host on to the second; both keep a list of the requests they
    // got.
    host.movedTo = next.address({});
    VanteloVideoPlayerState player;
    player.build(client.context);
    player.videoUrl = host.address("film.mp4");
    // Two headers that the second host must not see and one that it must. The checks below look
    // them up in lower case, whichever way they were written here.
    player.requestHeaders = {{"cookie", "id=1"}, {"X-Token", "t"}, {"Referer", "https://site.example"}};
    player.start();
    EXPECT_TRUE(waitUntil([&] { return player.opening()->isInitialized(); }));
    // Proves that the header was sent at all; without this the checks on the second host could
    // pass for the wrong reason.
    EXPECT_EQ(host.requests.front().headers["x-token"], "t");
    EXPECT_EQ(next.requests.back().headers["referer"], "https://site.example");
    // Looks at all requests, since a film is fetched in several and one leak is enough.
    for (const MediaHost::Request& request : next.requests)
        EXPECT_FALSE(request.headers.contains("cookie") || request.headers.contains("x-token"));
}

/// The film's second half first, so that its times begin anew in the middle.
QString writeTurnedList(const QString& name, const QByteArray& head, const QString& segment) {
    QFile list(testMediaFolder() + '/' + name);
    EXPECT_TRUE(list.open(QIODevice::WriteOnly));
    // The extra head goes before the first segment, because a map tag applies to the segments that
    // follow it.
    list.write("#EXTM3U\n#EXT-X-VERSION:7\n#EXT-X-TARGETDURATION:2\n" + head);
    // Ten parts of 2 s make 20 s. Parts 5 to 9 fill the first ten seconds, and part 0 then starts
    // at 10 s with its own times back at zero, which is why the discontinuity is announced just
    // before it.
    for (const int part : {5, 6, 7, 8, 9, 0, 1, 2, 3, 4})
        list.write((part == 0 ? "#EXT-X-DISCONTINUITY\n" : "") +
                   QStringLiteral("#EXTINF:2,\n%1\n").arg(segment.arg(part)).toUtf8());
    // Marks the list as complete, so that it is played as a film with a known length and not as a
    // live stream.
    list.write("#EXT-X-ENDLIST\n");
    return name;
}

TEST(PlayerPage, FilmsInSegmentsOfAnyKindBeginAtTheirPlaceSeekAndEnd) {
    testMediaFolder();
    for (const QString& list :
         {writeTurnedList("turned.m3u8", {}, "part%1.ts"), QStringLiteral("fragments.m3u8"),
          QStringLiteral("apart.m3u8"), QStringLiteral("beside.m3u8"), QStringLiteral("rounded.m3u8"),
          writeTurnedList("turned_fragments.m3u8", "#EXT-X-MAP:URI=\"fragments.mp4\"\n", "fragment%1.m4s")}) {
        SCOPED_TRACE(list.toStdString());
        PlayerClient client;
        MediaHost host;
        HeardPlayer heard(client.context);
        auto& [player, handle, ends] = heard;
        player.videoUrl = host.address(list);
        // In milliseconds, and one second before the break of the turned lists at 10 s, so that
        // playing on soon crosses it.
        player.startPosition = 9000;
        player.start();
        ASSERT_TRUE(
            waitUntil([&] { return player.opening()->isInitialized() && handle->position() > 9200ms; }));
        // Together with the wait above this puts the start between 9.2 s and 10 s: neither at the
        // beginning nor past the break.
        EXPECT_LT(handle->position(), 10s);
        EXPECT_NEAR(player.duration(), 20000, 300);
        // Now beyond 10 s, so the position went on counting although the times inside the segments
        // began anew.
        EXPECT_TRUE(waitUntil([&] { return handle->position() > 10500ms; }));
        EXPECT_TRUE(player.core().state().hasPicture);
        EXPECT_EQ(player.tracks()->audio().size(), 3) << "the player's choice, none, and the film's own";
        // Back over the break into the first half, then forward over it again to 18 s.
        waitFor(handle->seekTo(3s));
        EXPECT_TRUE(waitUntil([&] { return handle->position() > 3200ms; }));
        EXPECT_LT(handle->position(), 4s);
        waitFor(handle->seekTo(18s));
        EXPECT_GE(handle->position(), 18s);
        // Exactly one end is expected, and it must come near 20 s and not at the break.
        EXPECT_TRUE(waitUntil([&] { return ends == 1; }));
        EXPECT_GT(handle->position(), 19s);
    }
}

/// A film with three sounds, one of which is missing, and two subtitles; its own times begin at `start`.
QString writeMaster(const QString& picture, const QString& sound, const QByteArray& start) {
    const auto write = [](const QString& name, const QByteArray& text) {
        QFile file(testMediaFolder() + '/' + name);
        EXPECT_TRUE(file.open(QIODevice::WriteOnly) && file.write(text) == text.size());
    };
    QByteArray words;
    for (const QByteArray language : {"en", "zh"}) {
        // Ties the subtitles' zero to the time at which the film's own clock starts. That clock
        // runs at 90,000 ticks a second, so a start of 126000 is 1.4 s.
        const QByteArray head = "WEBVTT\r\nX-TIMESTAMP-MAP=MPEGTS:" + start + ",LOCAL:00:00:00.000\r\n\r\n";
        // This line lasts until 12 s but the first piece covers only 10 s, so it is written into
        // both pieces, as a host that cuts subtitles would do.
        const QByteArray first = "00:00.000 --> 00:12.000 line:0\r\n" + language + "\r\n\r\n";
        write(language + "0.vtt", head + first);
        write(language + "1.vtt",
              head + first + "1\r\n00:00:12.000 --> 00:00:20.000\r\n" + language + " 2\r\n");
        write(language + ".m3u8", "#EXTM3U\n#EXTINF:10,\n" + language + "0.vtt\n#EXTINF:10,\n" + language +
                                      "1.vtt\n#EXT-X-ENDLIST\n");
        words += "#EXT-X-MEDIA:TYPE=SUBTITLES,GROUP-ID=\"s\",NAME=\"" + language + " words\",LANGUAGE=\"" +
                 language + "\",URI=\"" + language + ".m3u8\"\n";
    }
    const QString media =
        R"(#EXT-X-MEDIA:TYPE=AUDIO,GROUP-ID="a",NAME="%1",LANGUAGE="%2",DEFAULT=%3,URI="%4")";
    // The missing sound comes first, so a player that simply took the first would have none. The
    // default is the third.
    const QString master = "#EXTM3U\n" + media.arg("粤语", "yue", "NO", "missing.m3u8") + '\n' +
                           media.arg("English", "en", "NO", "english.m3u8") + '\n' +
                           media.arg("国语", "zh", "YES", sound) + '\n' + words +
                           "#EXT-X-STREAM-INF:BANDWIDTH=9,AUDIO=\"a\",SUBTITLES=\"s\"\n" + picture + '\n';
    write("voices.m3u8", master.toUtf8());
    // QFile::copy does not overwrite, and an earlier pass or run may have left this file behind.
    QFile::remove(testMediaFolder() + "/english.m3u8");
    EXPECT_TRUE(QFile::copy(testMediaFolder() + '/' + sound, testMediaFolder() + "/english.m3u8"));
    return "voices.m3u8";
}

TEST(PlayerPage, FilmsInSegmentsOfAnyKindHaveAllTheirSoundsAndSubtitles) {
    testMediaFolder();
    // Picture list, sound list, and the film's start in ticks of 90 kHz, for the subtitles to be
    // tied to.
    const struct {
        const char* picture;
        const char* sound;
        const char* start;
    } kinds[] = {{"mpegts_v.m3u8", "mpegts_a.m3u8", "126000"},
                 {"apart0.m3u8", "apart1.m3u8", "0"},
                 {"fmp4_v.m3u8", "fmp4_a.m3u8", "0"}};
    for (const auto& [picture, sound, start] : kinds) {
        SCOPED_TRACE(picture);
        PlayerClient client;
        MediaHost host;
        HeardPlayer heard(client.context);
        auto& [player, handle, ends] = heard;
        // Leaves out the two fixed rows at the top and marks the chosen track with a star, so that
        // one comparison covers names, order and choice.
        const auto rows = [](const QVariantList& tracks) {
            QStringList labels;
            for (const QVariant& track : tracks)
                labels << track.toMap()["label"].toString() + (track.toMap()["isChosen"].toBool() ? "*" : "");
            return labels.mid(2);
        };
        const auto shows = [&](const QString& words) {
            return waitUntil([&] {
                try {
                    return waitFor(player.videoOutput()->property("sub-text")).toString() == words;
                } catch (const Failure&) {
                    return false;
                }
            });
        };
        player.videoUrl = host.address(writeMaster(picture, sound, start));
        player.start();
        ASSERT_TRUE(
            waitUntil([&] { return player.opening()->isInitialized() && handle->position() > 100ms; }));
        EXPECT_TRUE(shows("zh"));
        // The sound whose list is missing must not be offered, although the master list names it.
        EXPECT_EQ(rows(player.tracks()->audio()), (QStringList{"国语*", "English"}));
        EXPECT_EQ(rows(player.tracks()->subtitles()), (QStringList{"en words", "zh words*"}));
        // Subtitles that nobody has chosen must not be fetched.
        EXPECT_TRUE(std::ranges::none_of(host.requests, [](const auto& request) {
            return request.path == "en0.vtt";
        })) << "nobody reads it";

        // Adds the two fixed rows that rows() leaves out, so both count from the first real track.
        const auto idOf = [](const QVariantList& tracks, int row) {
            return tracks[row + 2].toMap()["id"].toString();
        };
        player.tracks()->chooseAudio(idOf(player.tracks()->audio(), 1));
        player.tracks()->chooseSubtitle(idOf(player.tracks()->subtitles(), 0));
        // Taken after both choices. Playing must go on from here by more than 1 s, without a jump
        // of 10 s or back to the start.
        const milliseconds before = handle->position();
        EXPECT_TRUE(waitUntil([&] { return handle->position() > before + 1s; }));
        EXPECT_LT(handle->position(), before + 10s) << "it goes on where it was";
        // At 11 s the player is in the second piece, where the first line is written again and
        // lasts one more second. After 12 s the next line takes over.
        waitFor(handle->seekTo(11s));
        EXPECT_TRUE(shows("en")) << "a line that both pieces have is there once";
        EXPECT_TRUE(shows("en 2"));
        EXPECT_EQ(rows(player.tracks()->audio()), (QStringList{"国语", "English*"}));
        EXPECT_EQ(rows(player.tracks()->subtitles()), (QStringList{"en words*", "zh words"}));
        // The sound itself must have moved to the new place, not just the picture.
        EXPECT_GT(waitFor(player.videoOutput()->property("audio-pts")).toDouble(), 11);
    }
}

TEST(PlayerPage, PlaysAFilmFromAHost) {
    PlayerClient client;
    MediaHost host;
    HeardPlayer heard(client.context);
    auto& [player, handle, ends] = heard;
    // Fails first on purpose: the same player must then open a good address.
    player.videoUrl = host.address("missing.mp4");
    player.start();
    EXPECT_TRUE(waitUntil([&] { return !player.opening()->error().isEmpty(); }));
    // The place is set before the address, because the new address sets off the opening that needs
    // it.
    player.setProperty("startPosition", 5000);
    player.setProperty("videoUrl", host.address("film.mp4"));
    EXPECT_TRUE(waitUntil([&] { return player.opening()->isInitialized() && handle->position() > 5200ms; }));
    EXPECT_TRUE(player.opening()->error().isEmpty());
    EXPECT_NEAR(player.duration(), 20000, 300);
    waitFor(handle->pause());
    EXPECT_TRUE(waitUntil([&] { return !handle->isPlaying(); }));
    waitFor(handle->releaseCore());
    // Releasing again when there is nothing left to release must finish, too.
    waitFor(handle->releaseCore());
}

} // namespace
