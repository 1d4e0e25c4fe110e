/*
 * Plays whole imports through against a test service: a request goes in, the test answers the
 * sheet or the editor in the person's place, and the room is then read back from the service. The
 * fixture signs in first and offers `choose` for the sheet. Other tests break a single request to
 * see what the person is told and what is kept, and the last one works on the playlist editor
 * alone.
 */
#include "app/library/library.h"
#include "app/room/making/room_import.h"
#include "app/room/making/room_making.h"
#include "app/room/making/room_playlist_editor.h"
#include "app/room/record/room_api.h"
#include "app/room/record/room_readers.h"
#include "app/room/record/room_record.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QQuickWindow>
#include <QTest>
#include <gtest/gtest.h>

namespace {

struct RoomImportTest : testing::Test {
    TestService service{{"--demo"}};
    // Declared after the service because it needs its origin. It is destroyed first for the same
    // reason, while the service still runs.
    TestClient client{service.origin(), {addLibrary, addRoomRecord, addRoomMaking}};
    ImportToRoomRequest request{.videoUrl = "https://a.example/2.mp4", .title = "新剧", .startIndex = 1};

    void SetUp() override {
        request.episodes = Json::array({{{"name", "1"}, {"url", "https://a.example/1.mp4"}},
                                        {{"name", "2"}, {"url", "https://a.example/2.mp4"}}});
        // The editor is offered the same two episodes that an append would take.
        request.editorEntries = request.episodes;
        waitFor(client.session.login("demo", "kivora-demo"));
    }
    bool isAsking() const {
        return client.navigator.top() && client.navigator.top()->name() == "ImportToRoomSheet";
    }
    /// Chooses the first room that is offered, and gives it.
    Json choose(const char* way) {
        // importToRoom runs on its own, so the sheet may not be there yet when this is called.
        EXPECT_TRUE(waitUntil([&] { return isAsking(); }));
        const QVariant row = client.navigator.top()->arguments()["rooms"].toList().value(0);
        // Read before the sheet is closed, as closing it lets the import go on. The caller thus
        // gets the room as it was before.
        const Json room = roomNow(variantToJson(row));
        client.navigator.top()->close(QVariantMap{{"room", row}, {"way", way}});
        return room;
    }
    // Asks the service again each time, so that the tests compare what is stored there and not a
    // copy held by the client.
    Json roomNow(const Json& room) {
        return waitFor(client.context.get<RoomApi>().fetchRoom(roomCodeOf(room)));
    }
};

} // namespace

TEST_F(RoomImportTest, EpisodesFollowThoseOfTheRoom) {
    // Drops the first of the two episodes and reports one as failed. The room therefore grows by
    // one, and the notice speaks of 1.
    request.resolveEpisodes = [](Json episodes) {
        episodes.erase(0);
        return readyTask(std::optional(ResolvedEpisodes{episodes, 1}));
    };
    const Task<std::optional<Json>> importing = importToRoom(client.context, request);
    const Json room = choose("append");
    ASSERT_TRUE(waitFor(importing));
    EXPECT_EQ(client.notices.text(), "1 集解析失败，已跳过");
    const Json now = roomNow(room);
    EXPECT_EQ(now["video_urls"].size(), room["video_urls"].size() + 1);
    // Whoever is watching must not notice the append: episode and time stay as they were.
    EXPECT_EQ(now["current_episode"], room["current_episode"]);
    EXPECT_EQ(now["current_time"], room["current_time"]);
}

// Although the request carries two episodes, only its videoUrl goes in, named after the title.
TEST_F(RoomImportTest, OneVideoTakesThePlaceOfAll) {
    const Task<std::optional<Json>> importing = importToRoom(client.context, request);
    const Json room = choose("override");
    ASSERT_TRUE(waitFor(importing));
    const Json now = roomNow(room);
    EXPECT_EQ(now["video_urls"], Json::array({{{"name", "新剧"}, {"url", "https://a.example/2.mp4"}}}));
}

// The second click of a double click could land on a way to import that has just appeared under
// the pointer, and so replace the room's films unasked.
TEST_F(RoomImportTest, ADoubleClickOnARoomLeavesItsFilmsAlone) {
    const auto root = client.create("Window { width: 800; height: 800; visible: true\n"
                                    "NavigationHost { anchors.fill: parent; focus: true; root: Item {} } }");
    auto* window = qobject_cast<QQuickWindow*>(root.get());
    const Task<std::optional<Json>> importing = importToRoom(client.context, request);
    ASSERT_TRUE(waitUntil([&] { return isAsking(); }));
    const Route* sheet = client.navigator.top();
    client.clock.advance(1s);
    QTest::qWait(400);
    // Where its rooms are, and then the ways to import.
    for (const int y : {512, 588, 664, 740}) {
        QTest::mouseClick(window, Qt::LeftButton, {}, {400, y});
        QTest::qWait(100);
        // QTest moves its clock on after a click so that the next one does not count as a double
        // click. Taking 400 ms back brings the two close enough together to be one.
        QTest::lastMouseTimestamp -= 400;
        QTest::mouseClick(window, Qt::LeftButton, {}, {400, y});
        ASSERT_EQ(client.navigator.top(), sheet) << y;
        ASSERT_FALSE(sheet->isClosing()) << y;
        // Escape must leave the sheet open as well, since the next position is tried on the same
        // one.
        QTest::keyClick(window, Qt::Key_Escape);
        ASSERT_FALSE(sheet->isClosing()) << y;
    }
}

TEST_F(RoomImportTest, SaysWhyNothingWasImported) {
    // Breaks one request only; the second import below meets a service that works, and fails for
    // want of a video address.
    service.breakNext({.path = "/rooms/", .status = 500});
    EXPECT_FALSE(waitFor(importToRoom(client.context, request)));
    EXPECT_EQ(client.notices.text(), "获取房间列表失败: 获取房间列表失败（500）");
    request.videoUrl.clear();
    EXPECT_FALSE(waitFor(importToRoom(client.context, request)));
    EXPECT_EQ(client.notices.text(), "请等待视频解析完成");
}

// A failed save must not cost the person their work: the editor opens again with the edited list
// as `unsaved`.
TEST_F(RoomImportTest, AListThatCannotBeSavedComesBackIntoTheEditor) {
    const auto isEditing = [&] {
        return waitUntil(
            [&] { return client.navigator.top() && client.navigator.top()->name() == "RoomPlaylistEditor"; });
    };
    const Task<std::optional<Json>> importing = importToRoom(client.context, request);
    const QString code = roomCodeOf(choose("edit"));
    ASSERT_TRUE(isEditing());
    // Has to be set up before the editor closes, because closing it is what sends the list.
    service.breakNext({.path = "/rooms/" + code + "/import", .status = 500});
    const QVariantList saved = client.navigator.top()->arguments()["playlist"].toList();
    // A new entry in front of the room's first one, so that the old entry changes its position.
    const QVariantList edited{QVariantMap{{"name", "a"}, {"url", "new"}}, saved[0]};
    client.navigator.top()->close(QVariantMap{{"playlist", edited}});
    waitFor(importing);
    ASSERT_TRUE(isEditing());
    EXPECT_EQ(client.navigator.top()->arguments()["unsaved"].toList(), edited);

    // The draft needs both lists. start() sets what is saved, and resume() puts the edited list on
    // top, so it counts as changed. The old entry now stands at 1 but still knows its saved
    // position, 0; the new one is recognised as new.
    PlaylistDraft draft(nullptr);
    draft.start(variantToJson(saved));
    draft.resume(variantToJson(edited));
    EXPECT_TRUE(draft.isChanged());
    EXPECT_EQ(draft.playlist(), variantToJson(edited));
    EXPECT_TRUE(draft.entries()[0].isNew());
    EXPECT_EQ(draft.entries()[1].savedIndex, 0);
}

TEST_F(RoomImportTest, TheEditorKeepsEachEntryWithItsSource) {
    const auto editor = client.create<RoomPlaylistEditor>("Kivora.RoomMaking");
    EXPECT_FALSE(editor->isChanged());
    editor->setProperty("candidates",
                        QVariantList{QVariantMap{{"name", "a"}, {"url", "1"}, {"base_url", "quark://1"}},
                                     QVariantMap{{"name", "b"}, {"url", "2"}}});
    editor->addCandidates();
    // Puts "b" before "a". The source has to move along with "a", which leaves an empty entry in
    // first place.
    editor->move(0, 1);
    EXPECT_TRUE(editor->isChanged());
    EXPECT_EQ(editor->result()["baseUrls"].toStringList(), QStringList({"", "quark://1"}));
    // Entries are removed by id, which does not depend on where they stand after the move.
    const QVariantList ids = editor->ids();
    editor->removeAll({ids[0]});
    EXPECT_EQ(editor->result()["playlist"].toList().size(), 1);
}
