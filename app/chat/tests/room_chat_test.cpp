#include "app/chat/chat.h"
#include "app/chat/room_chat.h"
#include "app/chat/stickers/stickers.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QQuickItem>
#include <QQuickWindow>
#include <QSignalSpy>
#include <QTest>
#include <gtest/gtest.h>

namespace {

class FakeChannel : public RoomChannel {
public:
    bool isOpen() const override { return open; }
    bool send(const Json& message) override {
        if (open)
            sent.push_back(message);
        return open;
    }

    bool open = true;
    std::vector<Json> sent;
};

struct RoomChatTest : testing::Test {
    TestClient client{addStickers, addChat};
    FakeChannel channel;
    RoomChat chat{client.context, channel};

    /// One a second.
    QStringList sentTexts() const {
        QStringList texts;
        for (const Json& frame : channel.sent)
            texts.append(textAt(frame, "message"));
        return texts;
    }
    Json message(int id, const QString& name, const Json& content, bool isSystem = false) {
        return {{"id", id},
                {"username", name},
                {"content", content},
                {"timestamp", client.clock.now().addSecs(id).toString(Qt::ISODate)},
                {"is_system", isSystem}};
    }
    void receive(const QString& name, const Json& content, bool isSystem = false) {
        chat.onChatMessage(
            {{"type", "chat_message"}, {"message", message(++lastId, name, content, isSystem)}});
    }
    ChatRow row(int number) {
        return chat.timeline()->data(chat.timeline()->index(number), Qt::UserRole).value<ChatRow>();
    }
    void write(const QString& text) { chat.draft()->edit(text, int(text.size()), int(text.size())); }

    int lastId = 0;
};

} // namespace

TEST_F(RoomChatTest, NewLinesTouchOnlyTheNewestRows) {
    receive("a", "1");
    receive("b", "加入了房间", true);
    receive("b", "离开了房间", true);
    chat.timeline()->toggleExpanded(0);
    QSignalSpy inserted(chat.timeline(), &ChatTimelineModel::rowsInserted);
    QSignalSpy removed(chat.timeline(), &ChatTimelineModel::rowsRemoved);

    receive("a", "2");
    receive("a", "3");
    EXPECT_EQ(inserted.size(), 2);
    EXPECT_EQ(inserted[1][1].toInt(), 0) << "the newest is the first row";
    EXPECT_EQ(row(0).message->text, "3");
    EXPECT_FALSE(row(0).firstOfRun);
    EXPECT_FALSE(row(1).lastOfRun);
    EXPECT_TRUE(row(2).isExpanded);
    EXPECT_EQ(row(2).activities, QStringList({"b 加入了房间", "b 离开了房间"}));

    // What was missed while the connection was gone slips in; what is there stays.
    const Json history{message(1, "a", "1"), message(4, "a", "2"), message(9, "a", "missed")};
    inserted.clear();
    chat.onChatHistory({{"messages", history}});
    EXPECT_EQ(inserted.size(), 1);
    EXPECT_EQ(row(0).message->text, "missed");
    EXPECT_EQ(removed.size(), 0);

    chat.setShowsSystemMessages(false);
    EXPECT_EQ(removed.size(), 1);
    chat.onChatHistory({{"messages", "none"}});
    chat.onChatMessage({{"message", 7}});
    EXPECT_EQ(chat.timeline()->count(), 5);
}

TEST_F(RoomChatTest, KeepsWhatCouldNotBeSent) {
    QStringList notices;
    QObject::connect(&chat, &RoomChat::noticed, [&](const QString& text) { notices.append(text); });
    write("  hi  ");
    channel.open = false;
    chat.draft()->send();
    EXPECT_EQ(chat.draft()->text(), "  hi  ");
    chat.sendGifMessage("https://a.example/x.gif");
    chat.reactions()->sendReaction("👍");
    EXPECT_EQ(chat.reactions()->floating()->count(), 0);
    EXPECT_EQ(notices, QStringList(3, "发送失败，请重试"));

    channel.open = true;
    chat.draft()->send();
    ASSERT_EQ(channel.sent.size(), 1u);
    EXPECT_EQ(channel.sent[0].dump(), R"({"type":"chat_message","message":"hi"})");
    EXPECT_EQ(chat.draft()->text(), "");

    write(QString(301, 'x'));
    chat.draft()->send();
    EXPECT_EQ(client.notices.text(), "消息内容不能超过300个字符");
    write(QString(300, 'x') + " ");
    chat.draft()->send();
    write("   ");
    chat.draft()->send();
    EXPECT_EQ(channel.sent.size(), 2u);
}

TEST_F(RoomChatTest, SendsAgainWhatABrokenConnectionTookWithIt) {
    const QString me = client.session.username();
    const auto say = [&](const QString& text) { write(text), chat.draft()->send(); };
    say("arrives");
    client.clock.advance(2s);
    EXPECT_EQ(chat.unsent(), QStringList("arrives")) << "it takes long";
    receive(me, "said on another machine");
    EXPECT_EQ(chat.unsent().size(), 1);
    receive(me, "arrives");
    chat.sendGifMessage("https://a.example/x.gif");
    chat.sendLottieMessage("assets/emoji/like.json", false, "点赞");
    client.clock.advance(2s);
    EXPECT_EQ(chat.unsent().size(), 2);
    for (size_t number : {1, 2}) {
        Json sticker = channel.sent[number]["message"];
        sticker["username"] = me;
        chat.onChatMessage({{"message", sticker}});
    }
    EXPECT_TRUE(chat.unsent().isEmpty());
    say("arrives too, but nobody hears of it");
    say("gone");
    EXPECT_TRUE(chat.unsent().isEmpty()) << "there is nothing to see while all goes well";
    emit channel.lost();
    EXPECT_EQ(chat.unsent().size(), 2);

    channel.sent.clear();
    QSignalSpy unsentChanged(&chat, &RoomChat::unsentChanged);
    const Json history{message(1, me, "said on another machine"), message(2, me, "arrives"),
                       message(4, me, "said there too"),
                       message(3, me, "arrives too, but nobody hears of it")};
    chat.onChatHistory({{"messages", history}});
    EXPECT_EQ(sentTexts(), QStringList("gone"));
    EXPECT_FALSE(unsentChanged.isEmpty());
    receive(me, "gone");
    emit channel.lost();
    chat.onChatHistory({{"messages", history}});
    EXPECT_EQ(sentTexts().size(), 1);

    say("refused");
    client.clock.advance(2min);
    emit channel.lost();
    EXPECT_TRUE(chat.unsent().isEmpty());
}

TEST(RoomChat, WhoHasANewNameStillSaidWhatHeSaid) {
    TestService service;
    service.addUser("li", "li@example.com", "secret1");
    TestClient client{service.origin(), {addStickers, addChat}};
    waitFor(client.session.login("li", "secret1"));
    FakeChannel channel;
    RoomChat chat{client.context, channel};
    chat.draft()->edit("hi", 2, 2);
    chat.draft()->send();
    emit channel.lost();
    const Json line{{"username", "xiao li"}, {"user_id", client.session.userId()}, {"content", "hi"}};
    chat.onChatHistory({{"messages", {line}}});
    EXPECT_TRUE(chat.timeline()->rowAt(0).isOwn);
    EXPECT_EQ(channel.sent.size(), 1u) << "it is not said twice";
}

struct RoomChatAreaTest : RoomChatTest {
    std::unique_ptr<QObject> holder =
        client.create("import Kivora.Chat\nWindow { id: window; width: 400; height: 600; visible: true; "
                      "property RoomChat chat\n"
                      "    Loader { anchors.fill: parent; focus: true; active: window.chat\n"
                      "        sourceComponent: RoomChatArea { chat: window.chat } } }");
    QQuickWindow& window = *qobject_cast<QQuickWindow*>(holder.get());

    RoomChatAreaTest() {
        window.setProperty("chat", QVariant::fromValue(&chat));
        window.requestActivate();
        EXPECT_TRUE(QTest::qWaitForWindowActive(&window));
    }
};

TEST_F(RoomChatAreaTest, StaysAtItsEnd) {
    for (int i = 0; i < 40; ++i)
        receive("alice", "line\nafter line");
    auto* list = window.findChild<QQuickItem*>("chat-list");
    const auto distance = [&] { return QTest::qWait(400), list->property("distance").toDouble(); };
    EXPECT_LT(distance(), 1);
    write("slow");
    chat.draft()->send();
    client.clock.advance(2s);
    EXPECT_LT(distance(), 1) << "with what is still on its way below";
    const double height = list->height();
    receive("", "slow");
    EXPECT_LT(distance(), 1);
    EXPECT_GT(list->height(), height);

    list->setProperty("contentY", list->property("contentY").toDouble() - 800);
    QTest::qWait(100);
    lastId += 1000;
    receive("bob", "加入了房间", true);
    receive("bob", "after a pause");
    EXPECT_EQ(list->property("newCount").toInt(), 1) << "times and activities are no messages";
}

TEST_F(RoomChatAreaTest, IsWrittenByKeyboard) {
    chat.setMembers({{{"username", "alice"}}});
    receive("alice", "first");
    receive("alice", "second");

    auto* field = window.findChild<QQuickItem*>("chat-field");
    field->forceActiveFocus();
    const auto type = [&](const char* text) {
        for (const char* letter = text; *letter; ++letter)
            QTest::keyClick(&window, *letter);
    };
    type("hi @al");
    QTest::keyClick(&window, Qt::Key_Return);
    type("!");
    QTest::keyClick(&window, Qt::Key_Return);
    EXPECT_EQ(sentTexts(), QStringList("hi @alice !"));
    EXPECT_EQ(field->property("text").toString(), "");

    QGuiApplication::clipboard()->setText("two \n\n lines");
    QTest::keySequence(&window, QKeySequence::Paste);
    EXPECT_EQ(chat.draft()->text(), "two lines");

    const auto press = [&](Qt::Key key) { QTest::keyClick(&window, key); };
    press(Qt::Key_Backtab);
    press(Qt::Key_Right);
    press(Qt::Key_Return);
    EXPECT_EQ(textAt(channel.sent.back(), "emoji"), "😂");
    press(Qt::Key_Backtab);
    EXPECT_TRUE(window.findChild<QQuickItem*>("chat-list")->hasActiveFocus());
    for (const Qt::Key key : {Qt::Key_Up, Qt::Key_Return, Qt::Key_Down, Qt::Key_Return}) {
        press(key);
        QTest::qWait(300);
    }
    EXPECT_EQ(QGuiApplication::clipboard()->text(), "first");
}

TEST_F(RoomChatAreaTest, AClickAmongTheMessagesLeavesTheInput) {
    receive("alice", "加入了房间", true);
    receive("bob", "加入了房间", true);
    QTest::qWait(100);
    auto* field = window.findChild<QQuickItem*>("chat-field");
    field->forceActiveFocus();
    const auto* list = window.findChild<QQuickItem*>("chat-list");
    QTest::mouseClick(&window, Qt::LeftButton, {},
                      list->mapToScene({list->width() / 2, list->height() - 40}).toPoint());
    EXPECT_TRUE(row(0).isExpanded) << "what was clicked answers too";
    EXPECT_FALSE(field->hasActiveFocus());
}

TEST_F(RoomChatTest, WhoHasBeenInTheRoomHasThePictureThatItsListNames) {
    receive("alice", "hi");
    const auto picture = [&] { return chat.timeline()->rowAt(0).avatarUrl; };
    QSignalSpy changed(chat.timeline(), &QAbstractItemModel::dataChanged);
    chat.setMembers({{{"username", "alice"}, {"avatar_url", "https://img.example/alice.jpg"}}});
    EXPECT_EQ(changed.size(), 1);
    EXPECT_EQ(picture(), "https://img.example/alice.jpg");
    chat.setMembers(Json::array());
    EXPECT_EQ(picture(), "https://img.example/alice.jpg");
}

TEST_F(RoomChatTest, OffersMembersWhileANameIsTyped) {
    chat.setMembers({{{"username", "alice"}}, {{"username", "bob"}}, {{"username", "albert"}}});
    QSignalSpy replaced(chat.draft(), &ChatDraft::replaced);
    write("hi @al");
    EXPECT_EQ(chat.draft()->suggestions().size(), 2);
    chat.draft()->setHighlighted(-1);
    chat.draft()->choose(chat.draft()->highlighted());
    EXPECT_EQ(chat.draft()->text(), "hi @albert ");
    EXPECT_TRUE(chat.draft()->suggestions().isEmpty());
    chat.draft()->mention("bob");
    EXPECT_EQ(chat.draft()->text(), "hi @albert @bob ");
    EXPECT_EQ(replaced.size(), 2);
}

TEST_F(RoomChatTest, TellsWhoComesAndWhatMayFly) {
    chat.setOwnerName("lin");
    QStringList told;
    QObject::connect(&chat, &RoomChat::memberJoined, [&](const QString& name) { told.append("+" + name); });
    QObject::connect(&chat, &RoomChat::memberLeft, [&](const QString& name) { told.append("-" + name); });
    QObject::connect(&chat, &RoomChat::lineArrived, [&](const QString& text) { told.append(text); });

    receive("", "wang 加入了房间", true);
    EXPECT_FALSE(chat.hasOwnerJoined());
    receive("lin", "加入了房间", true);
    EXPECT_TRUE(chat.hasOwnerJoined());
    client.clock.advance(2s);
    EXPECT_FALSE(chat.hasOwnerJoined());
    receive("wang", "离开了房间", true);
    receive("lin", "好看");
    receive("lin", {{"type", "gif"}, {"url", "https://a.example/x.gif"}, {"content", "words"}});
    receive("lin",
            "{\"type\": \"lottie\", \"content\": \"发送了一个动画\", \"url\": \"assets/emoji/love.json\"}");
    chat.onChatMessage({{"message", "公告"}});
    EXPECT_EQ(told, QStringList({"+wang", "+lin", "-wang", "好看"}));
    EXPECT_EQ(row(0).message->username, "系统消息");
}

TEST_F(RoomChatTest, ReactionsRiseTwentyAtOnce) {
    for (int count = 0; count < 25; ++count)
        chat.onReaction({{"type", "reaction"}, {"emoji", "🎉"}});
    chat.onReaction({{"type", "reaction"}, {"emoji", ""}});
    const FloatingReactions& floating = *chat.reactions()->floating();
    EXPECT_EQ(floating.count(), 20);
    for (int row = 0; row < floating.count(); ++row) {
        const double start =
            floating.data(floating.index(row), Qt::UserRole).value<FloatingReaction*>()->startX();
        EXPECT_TRUE(start >= 260 && start <= 360) << "of a picture that is not laid out yet: " << start;
    }
}

TEST_F(RoomChatTest, AnEmptiedSetOfReactionsComesBackWithTheNextRoom) {
    auto& settings = client.context.get<ReactionSettings>();
    settings.setEmojis({});
    EXPECT_TRUE(settings.emojis().isEmpty());
    RoomChat next(client.context, channel);
    EXPECT_EQ(settings.emojis(), ReactionSettings::defaultEmojis());
}
