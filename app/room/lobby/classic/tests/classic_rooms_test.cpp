/*
 * Runs the classic pages against a test service, logged in with the demo account. One test follows
 * the list through overlapping loads, a search and a room made elsewhere; the other follows the
 * form through its privacy rules, a double press and a refusal. Counting requests at the service
 * shows that repeated calls were merged or dropped.
 */
#include "app/library/library.h"
#include "app/room/lobby/classic/classic_rooms.h"
#include "app/room/lobby/classic/create_room_sheet.h"
#include "app/room/lobby/classic/room_list_page.h"
#include "app/room/lobby/opening/room_opening.h"
#include "app/room/lobby/room_lobby.h"
#include "app/room/making/room_making.h"
#include "app/room/record/room_record.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

struct ClassicRoomsTest : testing::Test {
    // Stands before the client, which needs its address when it is built and is destroyed first.
    TestService service{{"--demo"}};
    TestClient client{
        service.origin(),
        {addLibrary, addRoomRecord, addRoomMaking, addRoomLobby, addRoomOpening, addClassicRooms}};

    void SetUp() override { waitFor(client.session.login("demo", "kivora-demo")); }
    template <class Screen> std::unique_ptr<Screen> create() {
        return client.create<Screen>("Kivora.ClassicRooms");
    }
};

} // namespace

TEST_F(ClassicRoomsTest, ListsSearchesAndMarksWhatIsNew) {
    const auto page = create<RoomListPage>();
    // Asked for meanwhile, however often: one more load.
    page->refresh();
    page->refresh();
    ASSERT_TRUE(waitUntil([&] { return page->myRoomCount() > 0 && !page->isRefreshing(); }));
    // One load from the opening and one for both refreshes. The second starts in the same turn in
    // which the first ends, so the wait above cannot slip through between them.
    EXPECT_EQ(service.requestCount("/rooms_new/"), 2);
    // The first load marks nothing, and the second brought the same codes again.
    EXPECT_EQ(page->newRoomCodes(), QStringList());
    const int all = page->publicRoomCount();
    // Capitals on purpose: the search ignores case.
    page->setQuery("LINLIN");
    EXPECT_LT(page->publicRoomCount(), all);
    EXPECT_GT(page->publicRoomCount(), 0);
    page->setQuery("");

    const Json room{{"name", "新的"}, {"video_url", "https://a.example/v.mp4"}, {"is_private", true}};
    // Made past the page, which learns of it from the next load.
    const Json created = waitFor(client.context.get<RoomApi>().createRoom(room));
    waitFor(page->loadRooms());
    EXPECT_EQ(page->newRoomCodes(), QStringList(textAt(created, "room_code")));
}

TEST_F(ClassicRoomsTest, ASmallRoomIsAlwaysPrivate) {
    const auto sheet = create<CreateRoomSheet>();
    RoomForm& form = *sheet->form();
    form.setName("二人世界");
    sheet->setLink("https://a.example/v.mp4");
    // Going public asks first, so the value changes only after the dialog on top is closed with
    // true.
    form.setPrivate(false);
    ASSERT_TRUE(waitUntil([&] { return client.navigator.top(); }));
    client.navigator.top()->close(true);
    ASSERT_TRUE(waitUntil([&] { return !form.isPrivate(); }));
    form.setMaxMembers("3");
    EXPECT_TRUE(form.isPrivate() && form.isPrivacyFixed());
    // More members free the choice again but do not bring back the earlier public setting.
    form.setMaxMembers("30");
    EXPECT_TRUE(form.isPrivate() && !form.isPrivacyFixed());

    // Pressed twice, made once; and a refusal leaves the form as it is.
    service.breakNext({.path = "/rooms/", .status = 400, .body = R"({"detail":"不行"})"});
    // Kept unfinished, so that the next call finds the form sending and returns without a request.
    const Task<> creating = sheet->create();
    waitFor(sheet->create());
    waitFor(creating);
    EXPECT_EQ(client.notices.text(), "错误: 不行");
    EXPECT_EQ(service.requestCount("/rooms/"), 1);
    EXPECT_FALSE(form.isSending());
}
