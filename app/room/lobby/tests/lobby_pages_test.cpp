/*
 * Drives the lobby's pages against a test service with demo data. Each test breaks or replaces the
 * next answer of the service, acts on a page and waits for what the page then shows. The client's
 * clock is moved by hand, so nothing waits for real minutes.
 */
#include "app/core/home_tabs.h"
#include "app/library/library.h"
#include "app/room/lobby/my_rooms_page.h"
#include "app/room/lobby/room_lobby.h"
#include "app/room/lobby/room_lobby_page.h"
#include "app/room/lobby/screenings_page.h"
#include "app/room/record/room_record.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <gtest/gtest.h>

namespace {

struct LobbyPagesTest : testing::Test {
    // Declared before the client, which needs its origin and is destroyed first.
    TestService service{{"--demo"}};
    TestClient client{service.origin(), {addLibrary, addRoomRecord, addRoomLobby}};

    void SetUp() override { waitFor(client.session.login("demo", "kivora-demo")); }
    /// Answers the dialog that is open.
    void answer(const QVariant& answer) {
        // The dialog opens some time after the call that asks for it, so it is waited for.
        ASSERT_TRUE(waitUntil([&] { return client.navigator.top(); }));
        client.navigator.top()->close(answer);
    }
};

const QString list = "/rooms_new/";

} // namespace

TEST_F(LobbyPagesTest, ARefreshThatFailsLeavesTheRoomsWhereTheyAre) {
    // Set before the page exists, because opening it starts the first load.
    service.breakNext({.path = list, .status = 500});
    const auto page = client.create<RoomLobbyPage>("Kivora.RoomLobby");
    EXPECT_TRUE(page->isLoading());
    ASSERT_TRUE(waitUntil([&] { return !page->isLoading(); }));
    EXPECT_EQ(page->errorText(), "房间列表加载失败（500）");

    page->retry();
    EXPECT_TRUE(page->isLoading());
    ASSERT_TRUE(waitUntil([&] { return !page->isLoading(); }));
    EXPECT_EQ(page->errorText(), "");
    // The count covers all of one's rooms, while the model below holds only the first three.
    EXPECT_GT(page->myRoomCount(), 3);
    EXPECT_EQ(page->myRooms()->count(), 3);
    EXPECT_EQ(page->publicRooms()->count(), 12);

    // Nine in a row, so that repeating the request would not help either.
    service.breakNext({.path = list, .times = 9, .drop = true});
    client.context.get<HomeTabs>().bumpRoomListRefreshToken();
    EXPECT_FALSE(page->isLoading());
    ASSERT_TRUE(waitUntil([&] { return !page->isRefreshing(); }));
    // The load did fail, but its error stays hidden as long as there are own rooms to show.
    EXPECT_EQ(page->errorText(), "");
    EXPECT_EQ(page->myRooms()->count(), 3);
}

TEST_F(LobbyPagesTest, SeveralRoomsAreLeftAtOnceAndTheRestIsTold) {
    const auto page = client.create<MyRoomsPage>("Kivora.RoomLobby");
    service.breakNext({.path = list, .status = 500});
    waitFor(page->load());
    EXPECT_NE(page->property("errorText").toString(), "") << "it must not look as if there were none";
    waitFor(page->load());
    EXPECT_EQ(page->property("errorText").toString(), "");
    const QStringList codes = page->codes();
    const auto count = codes.size();
    // Only the first of the two chosen rooms fails, which gives one success and one failure.
    service.breakNext({.path = "/rooms/" + codes[0], .status = 500});
    const Task<> deleting = page->askToDelete(codes.mid(0, 2));
    answer(true);
    waitFor(deleting);
    EXPECT_EQ(client.notices.text(), "1 个成功，1 个失败，下拉刷新看看");
    // The room that could not be removed is still listed, so just one is gone.
    EXPECT_TRUE(waitUntil([&] { return page->codes().size() == count - 1; }));

    page->setQuery("没有这样的房间");
    EXPECT_EQ(page->codes(), QStringList());
}

TEST_F(LobbyPagesTest, AScreeningThatOpensWhileOneLooksGetsItsRoom) {
    // Replaces the next answer with a single film. The id stays 1 both times, so the second answer
    // is about the same screening.
    const auto tell = [&](const QDateTime& opens, const char* room) {
        const QJsonObject film{{"id", 1},
                               {"title", "湖上的夜晚"},
                               {"room_code", room},
                               {"open_at", opens.toUTC().toString(Qt::ISODate)}};
        const QJsonObject reply{{"screenings", QJsonArray{film}}};
        service.breakNext({.path = "/api/screenings", .status = 200, .body = QJsonDocument(reply).toJson()});
    };
    // Half a minute ahead: closed when first read, due once the clock has moved by a minute.
    const QDateTime opens = client.clock.now().addSecs(30);
    tell(opens, "");
    const auto page = client.create<ScreeningsPage>("Kivora.RoomLobby");
    page->screenings()->refresh();
    ASSERT_TRUE(waitUntil([&] { return page->screenings()->count() == 1; }));
    tell(opens, "520520");
    // Fires the page's minute timer. The film is now due without a code, so the page reloads and
    // gets the answer that has one.
    client.clock.advance(1min);
    const QModelIndex row = page->screenings()->index(0);
    EXPECT_TRUE(waitUntil([&] { return row.data(Qt::UserRole).value<Screening>().isOpen; }));
    // The same id updates the row instead of adding a second one.
    EXPECT_EQ(page->screenings()->count(), 1);
}
