/*
 * Follows people into and out of rooms against a real test service: by code, by link, after lost
 * answers, and by leaving or deleting. The fixture signs in li to make two rooms and then na, who
 * does the visiting. Tests look at the route on top of the navigator, at the notices and at the
 * refresh token of the home page. Most keep the visit's task, to wait for its end.
 */
#include "app/core/deep_link_router.h"
#include "app/core/home_tabs.h"
#include "app/library/library.h"
#include "app/room/lobby/room_departure.h"
#include "app/room/lobby/room_lobby.h"
#include "app/room/making/room_entry.h"
#include "app/room/record/room_api.h"
#include "app/room/record/room_record.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

/// li owns two rooms of the real service; na is the one at this client.
struct RoomEntryTest : testing::Test {
    TestService service;
    TestClient client{service.origin(), {addLibrary, addRoomRecord, addRoomLobby}};
    RoomApi& rooms = client.context.get<RoomApi>();
    QString first, second;

    void SetUp() override {
        // None of the parts added to the client here brings the room page, and joining needs a
        // route of that name to show.
        client.navigator.add("RoomPage", QUrl("qrc:/room"));
        service.addUser("li", "li@example.com", "secret1");
        service.addUser("na", "na@example.com", "secret1");
        // The rooms belong to whoever is signed in when they are made, so li comes first and na
        // only after both exist.
        waitFor(client.session.login("li", "secret1"));
        first = addRoom("周五电影夜");
        second = addRoom("周六电影夜");
        waitFor(client.session.login("na", "secret1"));
    }
    QString addRoom(const QString& name) {
        const Json room{{"name", name}, {"video_url", "https://example.com/a.mp4"}, {"is_private", true}};
        return textAt(waitFor(rooms.createRoom(room)), "room_code");
    }
    QString shownRoom() const {
        const Route* top = client.navigator.top();
        // Any other route on top, such as a dialog, counts as no room.
        return top && top->name() == "RoomPage" ? top->arguments()["room"].toMap()["room_code"].toString()
                                                : QString();
    }
    int refreshes() const { return client.context.get<HomeTabs>().roomListRefreshToken(); }
};

} // namespace

TEST_F(RoomEntryTest, LeadsFromACodeIntoTheRoomAndOnToTheNext) {
    // Lower case and spaces around the code must not matter.
    const Task<> visit = joinRoomByCode(client.context, " " + first.toLower() + " ");
    ASSERT_TRUE(waitUntil([&] { return shownRoom() == first; }));
    // A room page that closes with a code sends its visitor on to that room.
    client.navigator.top()->close(second);
    EXPECT_EQ(refreshes(), 0) << "the service may not have seen yet that somebody has left";
    // The refresh waits half a second on the client's clock, so it happens only when the test
    // moves that clock.
    client.clock.advance(500ms);
    ASSERT_TRUE(waitUntil([&] { return shownRoom() == second; }));
    EXPECT_EQ(refreshes(), 1);
    client.navigator.top()->close();
    waitFor(visit);
    client.clock.advance(500ms);
    EXPECT_EQ(refreshes(), 2);
    EXPECT_EQ(client.navigator.top(), nullptr);
}

TEST_F(RoomEntryTest, LeavesOneRoomBeforeItEntersAnother) {
    const Task<> visit = joinRoomByCode(client.context, first);
    ASSERT_TRUE(waitUntil([&] { return shownRoom() == first; }));
    const Task<> next = joinRoomByCode(client.context, second);
    ASSERT_TRUE(waitUntil([&] { return shownRoom() == second; }));
    // The first visit ends by itself when the second room opens.
    waitFor(visit);
    // One close must empty the navigator: the first room is not left lying underneath.
    client.navigator.top()->close();
    EXPECT_EQ(client.navigator.top(), nullptr);
}

TEST_F(RoomEntryTest, TheNewestLinkWins) {
    auto& links = client.context.get<DeepLinkRouter>();
    joinRoomByCode(client.context, first);
    ASSERT_TRUE(waitUntil([&] { return shownRoom() == first; }));
    // Slows down the newer link, so that the older one would have time to open its room if it were
    // still followed.
    service.breakNext({.path = "/rooms/" + second, .delayMs = 200});
    links.handleLink("kivora://room/" + first);
    links.handleLink("kivora://room/" + second);
    EXPECT_TRUE(waitUntil([&] { return shownRoom() == second; }));
}

TEST_F(RoomEntryTest, SaysWhyThereIsNoWayIn) {
    // A blank code ends without a word, as there is nothing to look for.
    waitFor(joinRoomByCode(client.context, "  "));
    EXPECT_FALSE(client.notices.isShown());
    waitFor(joinRoomByCode(client.context, "NOROOM"));
    EXPECT_EQ(client.notices.text(), "房间不存在");
    // The body is no JSON and offers no message, so the general text is shown.
    service.breakNext({.path = "/rooms/" + first + "/join", .status = 500, .body = "oops"});
    waitFor(joinRoomByCode(client.context, first));
    EXPECT_EQ(client.notices.text(), "加入房间失败");
    // A service that says nothing keeps nobody behind the dialog.
    service.breakNext({.path = "/rooms/" + first, .delayMs = 60'000});
    const Task<> unanswered = joinRoomByCode(client.context, first);
    // The answer would take 60 seconds, but half of that on the client's clock is enough to give
    // up, and no real time has to pass.
    client.clock.advance(30s);
    waitFor(unanswered);
    EXPECT_EQ(client.notices.text(), "请求超时，请稍后重试");
    // A code is one segment of the path, whatever it holds.
    waitFor(joinRoomByCode(client.context, "../users/me"));
    EXPECT_EQ(client.notices.text(), "房间不存在");
    EXPECT_EQ(client.navigator.top(), nullptr);
}

TEST_F(RoomEntryTest, AJoinWhoseAnswerWasLostLeadsIntoTheRoom) {
    const QString join = "/rooms/" + first + "/join";
    // So little at once that no request runs out of time on a busy machine.
    constexpr milliseconds step = 10ms;
    // The service takes the join but its answer never arrives, so the client has to ask again to
    // learn that it is in.
    service.breakNext({.path = join, .loseReply = true});
    const Task<> visit = joinRoomByCode(client.context, first);
    // Pauses between attempts run on the client's clock, which stands still unless it is moved on
    // each round.
    ASSERT_TRUE(waitUntil([&] {
        client.clock.advance(step);
        return shownRoom() == first;
    }));
    EXPECT_FALSE(client.notices.isShown());
    client.navigator.top()->close();
    waitFor(visit);

    // More losses than the client has patience for, so that the visit ends with a notice.
    service.breakNext({.path = join, .times = 100, .loseReply = true});
    const Task<> failing = joinRoomByCode(client.context, first);
    EXPECT_TRUE(waitUntil([&] {
        client.clock.advance(step);
        return failing.isDone();
    }));
    EXPECT_TRUE(client.notices.isShown()) << "a line that stays away is told of";
}

TEST_F(RoomEntryTest, OpensNoRoomForSomebodyWhoHasTurnedAwayOrSignedOut) {
    // The dialog shown while joining carries its operation as an argument; this signal is what its
    // cancel button would send.
    const auto turnAway = [this] {
        auto* operation = client.navigator.top()->arguments()["operation"].value<OperationState*>();
        emit operation->cancelRequested();
    };
    const auto signOut = [this] { waitFor(client.session.logout()); };
    // Two lambdas have different types, so both are wrapped to fit into one list.
    for (const std::function<void()>& leave :
         {std::function<void()>(turnAway), std::function<void()>(signOut)}) {
        // Holds the answer back, so that the person is gone before it comes.
        service.breakNext({.path = "/rooms/" + first, .delayMs = 200});
        const Task<> visit = joinRoomByCode(client.context, first);
        // Called at once, without waiting, so the dialog must be on top as soon as
        // joinRoomByCode() returns.
        leave();
        EXPECT_THROW(waitFor(visit), Cancelled);
        EXPECT_EQ(shownRoom(), "");
    }
}

TEST_F(RoomEntryTest, ARoomWhoseAnswerWasLostIsNotMadeTwice) {
    // A room of the same name from before, which must not be mistaken for the one whose answer
    // gets lost.
    const QString older = addRoom("周日");
    waitFor(rooms.listRooms());
    service.breakNext({.path = "/rooms/", .method = "POST", .loseReply = true});
    // The caller sees a failure although the service has made the room.
    EXPECT_THROW(addRoom("周日"), Failure);
    const QString found = addRoom("周日");
    EXPECT_NE(found, older);
    // The older room and the found one: the repeated call made no third.
    EXPECT_EQ(waitFor(rooms.listRooms()).myRooms.size(), 2u);
    EXPECT_NE(addRoom("周日"), found) << "who has got one may want another";
}

TEST_F(RoomEntryTest, TheOwnerDeletesAndTheOthersLeave) {
    // na has to be a member first to have something to leave.
    const Json room = waitFor(rooms.joinAndFetch(first));
    const auto confirm = [&](const QString& title) {
        ASSERT_TRUE(waitUntil([&] { return client.navigator.top(); }));
        EXPECT_EQ(client.navigator.top()->arguments()["title"].toString(), title);
        client.navigator.top()->close(true);
    };
    // The same record is used for both people. Who is signed in decides between leaving and
    // deleting, and the title of the dialog shows which it was.
    const Task<bool> leaving = leaveOrDeleteRoom(client.context, room);
    confirm("退出房间");
    waitFor(leaving);
    EXPECT_FALSE(client.notices.isShown());
    // Leaving shows no notice, but the home page is told to reload its lists.
    EXPECT_EQ(refreshes(), 1);

    waitFor(client.session.login("li", "secret1"));
    const Task<bool> deleting = leaveOrDeleteRoom(client.context, room);
    confirm("删除房间");
    waitFor(deleting);
    EXPECT_EQ(client.notices.text(), "房间已删除");
    // li began with two rooms, so one remains.
    EXPECT_EQ(waitFor(rooms.listRooms()).myRooms.size(), 1u);
}
