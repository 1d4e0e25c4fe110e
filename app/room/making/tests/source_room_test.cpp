#include "app/core/app_config_provider.h"
#include "app/library/library.h"
#include "app/room/making/room_making.h"
#include "app/room/making/source_room_form.h"
#include "app/room/record/room_record.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QQmlContext>
#include <QQuickItem>
#include <gtest/gtest.h>

namespace {

struct SourceRoomTest : testing::Test {
    TestService service;
    TestClient client{service.origin(), {addLibrary, addRoomRecord, addRoomMaking}};

    void SetUp() override {
        client.navigator.add("RoomPage", QUrl("qrc:/room"));
        service.addUser("li", "li@example.com", "secret1");
        waitFor(client.session.login("li", "secret1"));
    }
    SourceRoomForm& form() { return *client.navigator.top()->arguments()["form"].value<SourceRoomForm*>(); }
    /// What the dialog's view does.
    void closeWhenCreated() {
        Route* route = client.navigator.top();
        QObject::connect(&form(), &SourceRoomForm::created, route,
                         [route](const QVariantMap& room) { route->close(room); });
    }
};

} // namespace

TEST_F(SourceRoomTest, FindsItsAddressesOnlyForWhatWasChosen) {
    SourceRoom room{.name = QString(51, 'x')};
    room.episodes = {.names = {"1", "2", "3"}, .chosen = {0}, .isInClickOrder = true, .isNeverEmpty = true};
    int searches = 0;
    room.findVideo = [&searches](SourceRoom::Wishes wishes) -> Task<std::optional<Json>> {
        if (++searches == 1)
            throw Failure("没有地址");
        if (searches == 2)
            throw Cancelled();
        Json episodes = Json::array();
        for (const int episode : wishes.episodes)
            episodes.push_back({{"name", QString::number(episode)}, {"url", "https://a.example/v.mp4"}});
        return readyTask(std::optional(
            Json{{"video_url", "https://a.example/v.mp4"}, {"video_urls", episodes}, {"tag", "webdav"}}));
    };
    const auto creating = createSourceRoom(client.context, room);
    closeWhenCreated();
    EXPECT_EQ(form().name(), QString(47, 'x') + "...");
    EpisodeChoice& episodes = *form().episodes();
    episodes.toggle(0);
    EXPECT_EQ(episodes.chosen(), QList<int>{0}) << "never empty";
    episodes.toggle(2);
    episodes.toggle(1);

    waitFor(form().create());
    EXPECT_EQ(client.notices.text(), "创建房间失败: 没有地址");
    waitFor(form().create());
    EXPECT_FALSE(form().isSending()) << "turned away from the search, back at the form";
    waitFor(form().create());
    const auto isInRoom = [&] {
        const Route* top = client.navigator.top();
        return top && top->name() == "RoomPage";
    };
    ASSERT_TRUE(waitUntil(isInRoom));
    const QVariantMap made = client.navigator.top()->arguments()["room"].toMap();
    EXPECT_EQ(made["tag"], "webdav");
    client.navigator.top()->close();
    const Json record = *waitFor(creating);
    QStringList names;
    for (const Json& episode : listAt(record, "video_urls"))
        names.append(textAt(episode, "name"));
    EXPECT_EQ(names, QStringList({"0", "2", "1"}));
}

TEST_F(SourceRoomTest, TheDialogShowsTheEpisodesToChooseFrom) {
    SourceRoom room{.name = "周五"};
    room.episodes = {.names = {"1", "2", "3"}, .chosen = {0}};
    createSourceRoom(client.context, room);
    client.engine.rootContext()->setContextProperty("given", client.navigator.top()->arguments());
    const auto dialog = client.create(
        "import Kivora.RoomMaking\nDetailCreateRoomDialogView { form: given.form; width: 500 }");
    const QList<QQuickItem*> items = dialog->findChildren<QQuickItem*>();
    EXPECT_TRUE(std::ranges::any_of(items, [](const QQuickItem* item) {
        return item->inherits("QQuickGridView") && item->property("count") == 3 && item->height() > 0;
    }));
}

TEST_F(SourceRoomTest, TheSameRulesHoldWhateverItPlays) {
    service.breakNext({.path = "/rooms/", .status = 400, .body = R"({"detail":"房间太多"})"});
    const auto creating =
        createSourceRoom(client.context, {.video = {{"video_url", "https://a.example/v.mp4"}}});
    SourceRoomForm& sheet = form();
    sheet.setMaxMembers("");
    waitFor(sheet.create());
    EXPECT_EQ(sheet.nameError(), "房间名称不能为空");
    EXPECT_EQ(sheet.limitError(), "请输入有效人数");
    sheet.setName("周五");
    sheet.setMaxMembers("10");
    sheet.setPrivate(false);
    EXPECT_FALSE(sheet.isPrivate());
    sheet.setMaxMembers("3");
    EXPECT_TRUE(sheet.isPrivate() && sheet.isPrivacyFixed());
    waitFor(sheet.create());
    EXPECT_EQ(client.notices.text(), "创建房间失败: 房间太多");
    service.changeConfiguration(
        {{"features", QJsonObject{{"public_rooms", false}, {"android", QJsonValue()}}}});
    waitFor(client.context.get<AppConfigProvider>().fetchFromServer(true));
    sheet.setMaxMembers("100");
    EXPECT_TRUE(sheet.isPrivacyFixed()) << "where the service offers no public rooms";
    client.navigator.top()->close();
    EXPECT_EQ(waitFor(creating), std::nullopt);
}
