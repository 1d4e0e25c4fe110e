#include "app/admin/rooms/admin_room_edit_dialog.h"
#include "app/admin/rooms/admin_rooms.h"
#include "app/admin/rooms/admin_rooms_page.h"
#include "app/core/notices.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

#include <QJsonArray>

TEST(AdminRoom, ReadsWhatTheServiceSends) {
    const struct {
        const char* record;
        const char* text;
        bool isFull;
        AdminRoom::Privacy privacy;
    } cases[] = {
        {R"({"id": 7, "name": "夜场", "room_code": "520520", "owner_username": "li", "is_private": true,
             "created_at": "2026-03-07T09:05:00", "current_members": 10, "max_members": 10})",
         "夜场|520520 · li · 2026-03-07|10/10", true, AdminRoom::Private},
        {R"({"id": "7", "name": null, "room_code": 520, "is_private": 0, "current_members": 3.9,
             "max_members": 0, "created_at": "soon"})",
         "未命名房间|520|3/0", false, AdminRoom::Public},
        {R"({"id": 7, "is_private": "yes"})", "未命名房间||0/0", false, AdminRoom::Unknown},
    };
    for (const auto& one : cases) {
        const AdminRoom room = readAdminRoom(*parseJson(QByteArray(one.record)));
        EXPECT_EQ(room.id, "7");
        EXPECT_EQ((QStringList{room.title(), room.details(), room.members()}.join('|')), one.text);
        EXPECT_EQ(room.isFull(), one.isFull) << one.record;
        EXPECT_EQ(room.privacy, one.privacy) << one.record;
    }
}

class AdminRoomsTest : public testing::Test {
protected:
    AdminRoomsTest() {
        waitFor(client.session.login("demo", "kivora-demo"));
        token = service.postForm("/token", "username=demo&password=kivora-demo")
                    .json()["access_token"]
                    .toString();
    }

    std::unique_ptr<AdminRoomsPage> open() {
        auto page = client.create<AdminRoomsPage>("Kivora.AdminRooms");
        page->rooms()->loadMore();
        EXPECT_TRUE(waitUntil([&] { return !page->rooms()->isLoading(); }));
        return page;
    }
    static AdminRoom roomIn(AdminRoomsPage& page, const QString& name) {
        for (int row = 0; row < page.rooms()->count(); ++row)
            if (const auto room = page.rooms()->index(row).data(Qt::UserRole).value<AdminRoom>();
                room.name == name)
                return room;
        return {};
    }
    QString said() {
        EXPECT_TRUE(waitUntil([&] { return client.notices.isShown(); }));
        const QString text = client.notices.text();
        client.notices.dismiss();
        return text;
    }

    TestService service{{"--demo"}};
    TestClient client{service.origin(), {addAdminRooms}};
    QString token;
};

TEST_F(AdminRoomsTest, TheLastWordSearchedForWinsAndAFilterShowsAtOnce) {
    const auto page = open();
    const int all = page->rooms()->count();
    ASSERT_GT(all, 10);
    EXPECT_EQ(page->countForFilter("全部"), all);
    EXPECT_EQ(page->countForFilter("公开") + page->countForFilter("私密"), all);
    page->setFilter("私密");
    EXPECT_EQ(page->rooms()->count(), page->countForFilter("私密"));

    service.breakNext({.path = "/admin/rooms/search", .delayMs = 400});
    page->search("沙漠");
    page->setFilter("全部");
    EXPECT_EQ(page->rooms()->count(), all);
    page->search("极光 &4K");
    page->search("极光");
    EXPECT_TRUE(waitUntil([&] { return page->rooms()->count() == 1; }));
    runFor(500);
    EXPECT_EQ(roomIn(*page, "极光之夜 4K HDR").owner, "ahang");

    service.breakNext({.path = "/admin/rooms/search", .status = 500});
    page->search("x");
    EXPECT_TRUE(waitUntil([&] { return !page->rooms()->isLoading(); }));
    EXPECT_EQ(page->rooms()->errorText(), "搜索失败: 500");
    EXPECT_EQ(page->rooms()->count(), 1);
    page->rooms()->refresh();
    EXPECT_TRUE(waitUntil([&] { return page->rooms()->count() == all; }));
}

TEST_F(AdminRoomsTest, AnEditorLeavesAloneWhatItsPersonLeftAlone) {
    const auto page = open();
    const AdminRoom room = roomIn(*page, "周末放映室");
    const auto dialog = client.create<AdminRoomEditDialog>("Kivora.AdminRooms");
    dialog->setRoom(room);
    int saves = 0;
    QObject::connect(dialog.get(), &AdminRoomEditDialog::saved, [&] { ++saves; });

    // Meanwhile the owner has gone on to another film.
    const QString film = service.origin() + "/media/lake.mp4";
    service.send(
        "PUT", "/rooms/520520",
        {{"video_url", film}, {"video_urls", QJsonArray{QJsonObject{{"url", film}}}}, {"max_members", 12}},
        token);
    dialog->videoUrl()->setText("");
    waitFor(dialog->save());
    EXPECT_EQ(dialog->videoUrl()->problem().chinese, "请输入视频链接");
    dialog->videoUrl()->setText(room.videoUrl);
    dialog->name()->setText("周五放映室");
    dialog->setPrivate(true);

    service.breakNext(
        {.path = "/admin/rooms/" + room.id, .status = 403, .body = R"({"detail": "需要管理员权限"})"});
    waitFor(dialog->save());
    EXPECT_EQ(said(), "保存失败: 需要管理员权限");
    EXPECT_EQ(saves, 0);
    waitFor(dialog->save());
    EXPECT_EQ(saves, 1);

    const QJsonObject now = service.get("/rooms/520520", token).json();
    EXPECT_EQ(now["name"].toString(), "周五放映室");
    EXPECT_EQ(now["is_private"], QJsonValue(true));
    EXPECT_EQ(now["max_members"].toInt(), 12);
    EXPECT_EQ(now["video_url"].toString(), film);

    dialog->videoUrl()->setText("http://a/new.mp4");
    waitFor(dialog->save());
    EXPECT_EQ(service.get("/rooms/520520", token).json()["video_urls"][0]["url"].toString(),
              "http://a/new.mp4")
        << "the playlist is what plays";
}

TEST_F(AdminRoomsTest, ShowsWhatWasSaidAndDeletes) {
    const auto page = open();
    const AdminRoom room = roomIn(*page, "周末放映室");
    service.breakNext({.path = "/admin/rooms/" + room.id, .status = 500});
    waitFor(page->showRoomMessages(room));
    EXPECT_EQ(said(), "获取消息失败: 500");
    EXPECT_FALSE(client.navigator.top());

    const QByteArray messages =
        R"([{"username": "li", "content": "加入了房间", "created_at": "2026-03-07T09:05:00Z"},
                                    {"username": "li", "content": "到啦", "created_at": null}])";
    service.breakNext({.path = "/admin/rooms/" + room.id, .status = 200, .body = messages});
    waitFor(page->showRoomMessages(room));
    EXPECT_EQ(client.navigator.top()->name(), "AdminRoomMessagesSheet");
    EXPECT_EQ(page->messages()->rowCount(), 2);
    EXPECT_EQ(page->messages()->index(0, 0).data(Qt::UserRole).value<AdminRoomMessage>().time,
              "2026-03-07 09:05");
    page->setIncludeSystemMessages(false);
    EXPECT_EQ(page->messages()->rowCount(), 1);
    client.navigator.closeAll();
    waitFor(page->showRoomMessages(room));
    EXPECT_EQ(page->messages()->rowCount(), 8) << "what the demo has said";
    client.navigator.closeAll();

    Task<> deleting = page->deleteRoom(room);
    client.navigator.top()->close(true);
    waitFor(deleting);
    EXPECT_EQ(said(), "删除成功");
    EXPECT_EQ(service.get("/rooms/520520", token).status, 404);
    EXPECT_TRUE(waitUntil([&] { return roomIn(*page, room.name).id.isEmpty(); }));
}
