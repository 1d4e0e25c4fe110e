#include "app/room/panels/room_background.h"
#include "app/room/panels/room_bot.h"
#include "app/room/panels/room_panels.h"
#include "app/room/panels/room_speech.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QDir>
#include <gtest/gtest.h>

namespace {

struct RoomPanelsTest : testing::Test {
    TestService service;
    TestClient client{service.origin(), {addRoomPanels}};
    QString code;

    RoomPanelsTest() {
        service.addUser("li", "li@example.com", "secret1");
        waitFor(client.session.loadFromPreferences());
        waitFor(client.session.login("li", "secret1"));
        const HttpReply created =
            waitFor(client.session.sendAuthorized("/rooms/", "POST", Json{{"name", "周五"}}));
        code = textAt(created.json().value_or(Json()), "room_code");
    }
};

} // namespace

TEST_F(RoomPanelsTest, ABotComesAndGoes) {
    RoomBot bot(client.context, code);
    QStringList told;
    QObject::connect(&bot, &RoomBot::noticed, [&](const QString& text) { told << text; });
    waitFor(bot.loadBotStatus());
    EXPECT_EQ(bot.title(), "召唤 Bot");
    ASSERT_TRUE(bot.canAct());

    // Of two, the person chooses; going away chooses none.
    const Task<> dismissed = bot.summonBot();
    ASSERT_TRUE(waitUntil([&] { return client.navigator.top(); }));
    client.navigator.top()->close();
    waitFor(dismissed);
    EXPECT_EQ(told, QStringList());
    const Task<> summoned = bot.summonBot();
    ASSERT_TRUE(waitUntil([&] { return client.navigator.top(); }));
    client.navigator.top()->close("user-900002");
    waitFor(summoned);
    EXPECT_EQ(told, QStringList("Bot 已进入房间"));
    EXPECT_EQ(bot.title(), "小舟 已在房间");
    waitFor(bot.endBotStay());
    EXPECT_EQ(told.last(), "Bot 已结束驻留");

    service.breakNext(
        {.path = "/rooms/" + code + "/bot/summon", .status = 403, .body = R"({"detail": "今天用完了"})"});
    const Task<> refused = bot.summonBot();
    ASSERT_TRUE(waitUntil([&] { return client.navigator.top(); }));
    client.navigator.top()->close("user-900001");
    waitFor(refused);
    EXPECT_EQ(told.last(), "今天用完了");
    EXPECT_FALSE(bot.isBusy());
}

TEST_F(RoomPanelsTest, ABackgroundIsReplacedOnlyByAPicture) {
    const QString picture = client.folder.filePath("mine.png");
    QImage(3000, 20, QImage::Format_RGB32).save(picture);
    const auto kept = [&] {
        return QDir(client.folder.filePath("room_backgrounds")).entryList(QDir::Files | QDir::Hidden).size();
    };
    {
        RoomBackground background(client.context, "../" + code);
        waitFor(background.use(picture));
        background.setRoomBackgroundLevel(0.4);
        EXPECT_EQ(QImage(background.picture().toLocalFile()).width(), 1920);
        EXPECT_THROW(waitFor(background.use(client.folder.filePath("preferences.json"))), Failure);
        EXPECT_EQ(kept(), 1);
    }
    RoomBackground later(client.context, "../" + code);
    EXPECT_TRUE(later.isSet());
    EXPECT_EQ(later.level(), 0.4);
    waitFor(later.removeRoomBackground());
    EXPECT_EQ(kept(), 0);
    EXPECT_TRUE(QFile::exists(picture)) << "the person's own picture is not the room's";
}

TEST_F(RoomPanelsTest, TheVoiceSaysWhatTheSwitchesAllow) {
    // In the place of the system's own: what it is told to say ends up in a file.
    const QString spoken = client.folder.filePath("spoken");
    QFile program(client.folder.filePath("spd-say"));
    ASSERT_TRUE(program.open(QIODevice::WriteOnly));
    program.write("#!/bin/sh\nfor text; do :; done\necho \"$text\" >> '" + spoken.toUtf8() + "'\n");
    program.close();
    program.setPermissions(QFile::ReadOwner | QFile::ExeOwner);
    const QByteArray path = qgetenv("PATH");
    qputenv("PATH", client.folder.path().toUtf8() + ':' + path);
    RoomSpeech speech(client.context);
    speech.initTts();
    qputenv("PATH", path);
    ASSERT_TRUE(speech.isSupported());

    const auto heard = [&](const std::function<void()>& act) {
        QFile::remove(spoken);
        act();
        QFile file(spoken);
        waitUntil([&] { return file.exists() && file.size() > 0; }, 250);
        return file.open(QIODevice::ReadOnly) ? QString::fromUtf8(file.readAll()).trimmed() : QString();
    };
    const auto joins = [&] { speech.onMemberJoined("小雨"); };
    const auto says = [&] { speech.onChatLine("--cancel 你好", "小雨"); };
    const auto mentions = [&] { speech.onChatLine("@li 你好", "小雨"); };
    EXPECT_EQ(heard(joins), "") << "nothing before it is turned on";
    speech.setTtsEnabled(true);
    EXPECT_EQ(heard(joins), "小雨 加入了房间");
    EXPECT_EQ(heard(says), "小雨：--cancel 你好");
    EXPECT_EQ(heard([&] { speech.onMemberLeft("li"); }), "") << "the person knows";
    EXPECT_EQ(heard([&] { speech.onChatLine("你好", "li"); }), "");
    speech.setTtsOnlyMentions(true);
    speech.setTtsUserJoinLeave(false);
    EXPECT_EQ(heard(says), "");
    EXPECT_EQ(heard(joins), "");
    EXPECT_EQ(heard(mentions), "小雨：@li 你好");
    EXPECT_EQ(heard([&] { speech.onChatLine("@lisa 你好", "小雨"); }), "");
}
