/*
 * Runs the forms that open a room inside a test client. The first test goes from a copied link to
 * the room page against a demo service, with one lost reply on the way; the second changes the
 * state of a source under an open page and watches its rows.
 */
#include "app/core/home_tabs.h"
#include "app/library/library.h"
#include "app/library/video_sources.h"
#include "app/room/lobby/opening/create_room_from_link_sheet.h"
#include "app/room/lobby/opening/room_opening.h"
#include "app/room/lobby/opening/source_picker_page.h"
#include "app/room/lobby/room_lobby.h"
#include "app/room/making/room_making.h"
#include "app/room/record/room_record.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QSignalSpy>
#include <gtest/gtest.h>

/// With a link in the clipboard, into a room: the shortest way there is.
TEST(RoomOpening, LeadsFromACopiedLinkIntoTheRoom) {
    TestService service({"--demo"});
    TestClient client{service.origin(),
                      {addLibrary, addRoomRecord, addRoomMaking, addRoomLobby, addRoomOpening}};
    // The room page is registered by hand, so that the last step has somewhere to go.
    client.navigator.add("RoomPage", QUrl("qrc:/room"));
    waitFor(client.session.login("demo", "kivora-demo"));
    // Pages open some time after submit() returns, so this waits, and allows for there being no
    // page on top yet.
    const auto isOnTop = [&](const char* name) {
        return waitUntil([&] { return client.navigator.top() && client.navigator.top()->name() == name; });
    };
    const auto sheet = client.create<CreateRoomFromLinkSheet>("Kivora.RoomOpening");
    // The way to look for a video in a page is offered once there is one.
    sheet->setProperty("link", "https://a.example/page");
    EXPECT_FALSE(sheet->needsParsing());
    EXPECT_FALSE(sheet->linkNote().isEmpty());
    // Registering the page is enough to change the answer for the same link.
    client.navigator.add("LinkParsePage", QUrl("qrc:/links"));
    EXPECT_TRUE(sheet->needsParsing());
    // Without a link the form gets as far as asking for a name.
    sheet->setProperty("link", "");
    sheet->submit();
    EXPECT_EQ(client.notices.text(), "给房间起个名字");
    // The words before the link and the full stop after it must not end up in the field.
    QGuiApplication::clipboard()->setText("一起看吧：https://a.example/film.mp4。");
    sheet->paste();
    EXPECT_EQ(sheet->property("link").toString(), "https://a.example/film.mp4");
    EXPECT_FALSE(sheet->needsParsing());
    // The spaces must be gone by the time the name reaches the next page, which is checked below.
    sheet->setProperty("name", " 周五 ");

    // The request arrives but its answer is lost, so the client cannot tell whether the room was
    // made. It has to refresh the list and show the form again with the name kept.
    service.breakNext({.path = "/rooms/", .loseReply = true});
    sheet->submit();
    ASSERT_TRUE(isOnTop("CreateRoomFromLinkSheet"));
    EXPECT_EQ(client.context.get<HomeTabs>().roomListRefreshToken(), 1)
        << "the room may be there all the same";
    EXPECT_EQ(client.navigator.top()->arguments()["name"].toString(), "周五");
    client.navigator.top()->close();
    sheet->submit();
    ASSERT_TRUE(isOnTop("RoomCreatedDialog"));
    EXPECT_EQ(client.context.get<HomeTabs>().roomListRefreshToken(), 2);
    client.navigator.top()->close(true);
    ASSERT_TRUE(isOnTop("RoomPage"));
    const QVariantMap room = client.navigator.top()->arguments()["room"].toMap();
    // The sheet was given neither a member limit nor a privacy setting, so 10 and private are its
    // defaults.
    EXPECT_EQ(room["name"].toString(), "周五");
    EXPECT_EQ(room["max_members"].toInt(), 10);
    EXPECT_TRUE(room["is_private"].toBool());
}

/// Whoever comes back from a source that has changed its line is still on it.
TEST(SourcePickerPage, KeepsTheRowThatSaysSomethingElse) {
    TestClient client{{}, {addLibrary, addRoomRecord, addRoomMaking, addRoomLobby, addRoomOpening}};
    client.navigator.add("PluginMarketPage", QUrl("qrc:/rules"));
    auto& sources = client.context.get<VideoSources>();
    // Set before the page is created, so that its first update already finds a count of 0.
    sources.setState("anime", {.ruleCount = 0});
    const auto page = client.create<SourcePickerPage>("Kivora.RoomOpening");
    const auto* rows = page->animeTools();
    // The schedule page is not registered here, which leaves the one row for the rules.
    ASSERT_EQ(rows->rowCount(), 1);
    // Has to watch before the state changes. A row that was removed and inserted again would show
    // the right text too, but would lose a person's place.
    const QSignalSpy removals(rows, &QAbstractItemModel::rowsRemoved);
    sources.setState("anime", {.ruleCount = 2});
    EXPECT_EQ(rows->index(0, 0).data(Qt::UserRole).value<SourceOption>().subtitle, "已装 2 个");
    EXPECT_TRUE(removals.empty());
}
