/*
 * Runs the chat list, the private chat and the sharing sheet with a client against a demo service,
 * and steers both sides: other people write through service.send() with their own tokens,
 * breakNext() spoils a coming request, and client.clock moves the time on which polling and delays
 * depend. The first fixture works on page objects; the second adds a window and drives it by keys
 * and scrolling. Whatever does not follow the client's clock is waited for with waitUntil() or
 * runFor().
 */
#include "app/chat/chat.h"
#include "app/chat/stickers/stickers.h"
#include "app/library/library.h"
#include "app/room/lobby/room_lobby.h"
#include "app/room/record/room_record.h"
#include "app/social/messaging/chat_list_page.h"
#include "app/social/messaging/messaging.h"
#include "app/social/messaging/private_chat_page.h"
#include "app/social/messaging/share_to_friends_sheet.h"
#include "app/social/social.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QQuickItem>
#include <QQuickWindow>
#include <QTest>
#include <gtest/gtest.h>

namespace {

struct MessagingPagesTest : testing::Test {
    // Comes before client, which takes its address while being constructed.
    TestService service{{"--demo"}};
    TestClient client{
        service.origin(),
        {addLibrary, addStickers, addChat, addSocial, addRoomRecord, addRoomLobby, addMessaging}};

    // Each test begins signed in as this account, the one with user id 1 that a friend blocks
    // further down.
    MessagingPagesTest() { waitFor(client.session.login("demo", "kivora-demo")); }

    template <class Page> std::unique_ptr<Page> create() { return client.create<Page>("Kivora.Messaging"); }
    // A login of its own, next to the client's session, so that a test can write as somebody else.
    QString tokenOf(const QByteArray& name) {
        return service.postForm("/token", "username=" + name + "&password=kivora-demo")
            .json()["access_token"]
            .toString();
    }
    // The dialog may come up only after a while, so this waits for one and closes it with the
    // answer that the waiting page gets.
    void answer(bool isYes) {
        ASSERT_TRUE(waitUntil([this] { return client.navigator.top(); }));
        client.navigator.top()->close(isYes);
    }
    static bool isLoaded(PagedListModel* rows) {
        rows->loadMore();
        return waitUntil([rows] { return !rows->isLoading(); });
    }
};

Conversation chatAt(ChatListPage& page, int row) {
    return page.chats()->data(page.chats()->index(row), Qt::UserRole).value<Conversation>();
}
FriendEntry friendAt(ShareToFriendsSheet& page, int row) {
    return page.friends()->data(page.friends()->index(row), Qt::UserRole).value<FriendEntry>();
}

} // namespace

TEST_F(MessagingPagesTest, TheListOfChatsStaysCurrentWithoutAWord) {
    const auto page = create<ChatListPage>();
    ASSERT_TRUE(isLoaded(page->chats()));
    ASSERT_EQ(page->chats()->count(), 10);
    EXPECT_EQ(chatAt(*page, 0).name, "xiaoyu");

    // Somebody else writes in chat 2, so the list has to change without anything done on the page.
    const auto write = [&](const char* text) {
        service.send("POST", "/api/social/chat/2/send", {{"content", text}, {"message_type", "text"}},
                     tokenOf("ahang"));
    };
    write("new");
    // The poll at 15 s fails: no notice and no change. The one at 30 s goes through and brings the
    // message.
    service.breakNext({.path = "/api/social/chats", .status = 500});
    client.clock.advance(15s);
    runFor(200);
    EXPECT_FALSE(client.notices.isShown());
    EXPECT_EQ(chatAt(*page, 0).name, "xiaoyu");
    client.clock.advance(15s);
    ASSERT_TRUE(waitUntil([&] { return chatAt(*page, 0).preview == "new"; }));

    page->onLifecycleChanged(Qt::ApplicationInactive);
    // Four intervals pass in the background without a request.
    const int asked = service.requestCount("/api/social/chats");
    client.clock.advance(1min);
    EXPECT_EQ(service.requestCount("/api/social/chats"), asked);
    write("newer");
    // Coming back asks at once: the clock stands still from here on.
    page->onLifecycleChanged(Qt::ApplicationActive);
    EXPECT_TRUE(waitUntil([&] { return chatAt(*page, 0).preview == "newer"; }));
}

TEST_F(MessagingPagesTest, ASessionThatEndsInAChatIsAskedNoMore) {
    const auto page = create<ChatListPage>();
    ASSERT_TRUE(isLoaded(page->chats()));
    // The chat is opened first, so the session ends while the list is covered.
    page->open(1);
    ASSERT_TRUE(waitUntil([&] { return client.navigator.top(); }));
    waitFor(client.session.clearLocalSession());
    runFor(50);
    EXPECT_EQ(page->chats()->errorText(), "") << "over which the reason would not be read";
}

TEST_F(MessagingPagesTest, AChatThatCannotBeDeletedComesBack) {
    const auto page = create<ChatListPage>();
    ASSERT_TRUE(isLoaded(page->chats()));
    // The failed deletion has to bring the row back: the count is 10 again, and the notice carries
    // the service's own words.
    service.breakNext({.path = "/api/social/chats/1", .status = 500, .body = R"({"detail":"忙"})"});
    page->remove(1);
    answer(true);
    EXPECT_TRUE(waitUntil([&] { return client.notices.text() == "删除失败: 忙"; }));
    EXPECT_TRUE(waitUntil([&] { return page->chats()->count() == 10; }));
    client.notices.dismiss();
    // The break was used up, so the same deletion goes through; 1 is the chat's id, while its row
    // is 0.
    page->remove(1);
    answer(true);
    EXPECT_TRUE(waitUntil([&] { return page->chats()->count() == 9; }));
    EXPECT_TRUE(waitUntil([&] { return client.notices.text() == "已删除与 xiaoyu 的聊天"; }));
}

TEST_F(MessagingPagesTest, ARoomReachesEverybodyButTheOneWhoRefuses) {
    const auto page = create<ShareToFriendsSheet>();
    page->setProperty("room", QVariantMap{{"id", 1}, {"name", "客厅"}, {"room_code", "520520"}});
    ASSERT_TRUE(isLoaded(page->friends()));
    EXPECT_EQ(friendAt(*page, 0).section, "最近聊天 · 10");
    page->setSearchText(" XIAO");
    EXPECT_TRUE(waitUntil([&] { return page->friends()->count() == 2; }));
    page->setSearchText("");
    // 10 recent chats and 3 followed people who are not among them.
    ASSERT_TRUE(waitUntil([&] { return page->friends()->count() == 13; }));

    const QString refusing = friendAt(*page, 1).username;
    // The friend in row 1 blocks the sender, whose card the service then refuses.
    service.send("POST", "/api/social/blacklist/block", {{"user_id", 1}}, tokenOf(refusing.toUtf8()));
    // Row 12 is in the second group, so a followed person without a recent chat is covered too.
    for (const int row : {0, 1, 2, 3, 12})
        page->toggle(friendAt(*page, row).userId);
    // Chat 1 belongs to row 0, who is reached in the first round. The count must rise by 1 over
    // both rounds: the second goes to the one who refused and nobody else.
    const int sentBefore = service.requestCount("/api/social/chat/1/send");
    page->send();
    ASSERT_TRUE(waitUntil([&] { return !page->sending(); }));
    EXPECT_EQ(client.notices.text(), "已发送 4 位，1 位未发出");
    // Who was not reached stays chosen, so send() below needs no new choice.
    EXPECT_EQ(page->selected().size(), 1);
    EXPECT_EQ(page->sendLabel(), "发送给 1 位好友");
    ASSERT_TRUE(waitUntil([&] { return friendAt(*page, 1).hasFailed(); }));
    EXPECT_TRUE(friendAt(*page, 1).note().contains("拉黑"));
    EXPECT_EQ(friendAt(*page, 12).note(), "已发送房间卡片");

    service.send("DELETE", "/api/social/blacklist/unblock/1", {}, tokenOf(refusing.toUtf8()));
    bool isShared = false;
    QObject::connect(page.get(), &ShareToFriendsSheet::shared, [&] { isShared = true; });
    page->send();
    ASSERT_TRUE(waitUntil([&] { return isShared; }));
    EXPECT_EQ(client.notices.text(), "已分享给 " + refusing);
    EXPECT_EQ(service.requestCount("/api/social/chat/1/send"), sentBefore + 1);
}

TEST_F(MessagingPagesTest, ACardThatGotNoAnswerIsNotSentTwice) {
    const auto page = create<ShareToFriendsSheet>();
    page->setProperty("room", QVariantMap{{"id", 1}, {"name", "客厅"}, {"room_code", "520520"}});
    ASSERT_TRUE(isLoaded(page->friends()));
    page->toggle(friendAt(*page, 0).userId);
    const QString path = "/api/social/chat/1/send";
    // The service takes the card and the answer is lost: an error for the sender, though the
    // message is in the chat.
    service.breakNext({.path = path, .loseReply = true});
    waitFor(page->sendToSelected());
    EXPECT_TRUE(friendAt(*page, 0).hasFailed());
    // Who cannot look does not send.
    service.breakNext({.path = "/api/social/chats", .status = 500});
    waitFor(page->sendToSelected());
    EXPECT_TRUE(friendAt(*page, 0).hasFailed());
    // Now the list of chats shows the card as the last message with a new time, so it counts as
    // sent without a second POST.
    waitFor(page->sendToSelected());
    EXPECT_TRUE(page->selected().isEmpty());
    EXPECT_EQ(service.requestCount(path), 1);
}

TEST_F(MessagingPagesTest, TheRulesAreShownOnceAtATime) {
    auto page = client.create("import Kivora.Messaging\n"
                              "PrivateChatPage { chatId: 1; otherUserId: 2 }");
    auto& chat = *qobject_cast<PrivateChatPage*>(page.get());
    const auto appear = [&] {
        // Time moves by 100 ms per check until the rules are up; the comma makes the comparison
        // the result.
        return waitUntil([&] { return client.clock.advance(100ms), client.navigator.rowCount() == 1; }, 2000);
    };
    ASSERT_TRUE(appear());
    emit chat.chat()->welcomed();
    client.clock.advance(1s);
    EXPECT_EQ(client.navigator.rowCount(), 1);
    answer(false);
    client.clock.advance(1s);
    emit chat.chat()->welcomed();
    QWindow window;
    // The key goes to a window of its own, not to the page: typing there puts the rules off all
    // the same.
    QTest::keyClick(&window, Qt::Key_A);
    client.clock.advance(4s);
    EXPECT_EQ(client.navigator.rowCount(), 0) << "somebody is writing";
    ASSERT_TRUE(appear());
    // A yes is remembered, unlike the no before, so the last welcome brings nothing.
    answer(true);
    client.clock.advance(1s);
    emit chat.chat()->welcomed();
    client.clock.advance(1s);
    EXPECT_EQ(client.navigator.rowCount(), 0);
    EXPECT_TRUE(chat.rulesShown());
}

namespace {

/// The pages as people see them, with nothing but a keyboard and a wheel.
struct MessagingWindowTest : MessagingPagesTest {
    std::unique_ptr<QObject> holder =
        client.create("Window { width: 900; height: 700; visible: true\n"
                      "NavigationHost { anchors.fill: parent; focus: true; root: Item {} }\n"
                      "FocusGuide { anchors.fill: parent } }");
    QQuickWindow& window = *qobject_cast<QQuickWindow*>(holder.get());

    MessagingWindowTest() {
        // Otherwise the rules would come up over the chat and take the keys.
        client.preferences.set("community_rules_shown", true);
        window.requestActivate();
        EXPECT_TRUE(QTest::qWaitForWindowActive(&window));
    }
    void press(Qt::Key key, int times = 1) {
        for (int i = 0; i < times; ++i)
            QTest::keyClick(&window, key);
    }
    void settle() {
        // Both kinds of time have to pass: the client's timers follow its clock, what the window
        // does follows the real one.
        client.clock.advance(1s);
        QTest::qWait(400);
    }
    QString focusName() const {
        // Controls carry their name in different properties, so all three are joined; tabTo()
        // therefore looks for a part of it.
        const QQuickItem* item = window.activeFocusItem();
        return item ? item->property("accessibleName").toString() + item->property("text").toString() +
                          item->property("placeholderText").toString()
                    : QString();
    }
    bool tabTo(const QString& name) {
        // 40 tabs are the limit, so a control that cannot be reached fails the test instead of
        // looping.
        for (int i = 0; i < 40; ++i) {
            if (focusName().contains(name))
                return true;
            press(Qt::Key_Tab);
            QTest::qWait(10);
        }
        return false;
    }
    QQuickItem* list() const { return find(window.contentItem(), "chat-list"); }
    static QQuickItem* find(const QQuickItem* parent, const char* name) {
        for (QQuickItem* child : parent->childItems())
            if (QQuickItem* found = child->objectName() == name ? child : find(child, name))
                return found;
        return nullptr;
    }
};

} // namespace

TEST_F(MessagingWindowTest, IsUsedByKeyboardAlone) {
    client.navigator.show("ChatListPage");
    settle();
    ASSERT_TRUE(tabTo("laochen"));
    press(Qt::Key_Return);
    settle();
    EXPECT_EQ(focusName(), "发消息…");
    for (const char letter : {'h', 'i'})
        QTest::keyClick(&window, letter);
    press(Qt::Key_Return);
    settle();
    ASSERT_TRUE(tabTo("表情"));
    press(Qt::Key_Return);
    settle();
    ASSERT_TRUE(tabTo("点赞"));
    // Return on the sticker sends it at once and leaves the chat on top.
    press(Qt::Key_Return);
    settle();
    EXPECT_EQ(client.navigator.top()->name(), "PrivateChatPage");
    const QQuickItem* messages = list();
    ASSERT_TRUE(messages);
    EXPECT_EQ(messages->property("count").toInt(), 6) << "two old ones and two new ones, and their times";
    press(Qt::Key_Escape);
    settle();
    EXPECT_EQ(client.navigator.top()->name(), "ChatListPage");
    // The focus has to be back on the row that was opened, not at the top of the page.
    EXPECT_TRUE(focusName().contains("laochen")) << focusName().toStdString() << focusName().toStdString();
}

TEST_F(MessagingWindowTest, TheLineThatIsReadNeverMoves) {
    client.navigator.show("PrivateChatPage",
                          {{"chatId", 1}, {"otherUserId", 2}, {"otherUsername", "xiaoyu"}});
    settle();
    QQuickItem* messages = list();
    ASSERT_TRUE(messages);
    const QString token = tokenOf("xiaoyu");
    const auto value = [&](const char* name) { return messages->property(name).toDouble(); };
    /// What stands in the middle, and where.
    const auto read = [&] {
        QQuickItem* row = nullptr;
        // itemAt() takes content coordinates, so half the height is added to contentY to get the
        // middle of the view.
        QMetaObject::invokeMethod(messages, "itemAt", Q_RETURN_ARG(QQuickItem*, row), Q_ARG(double, 300),
                                  Q_ARG(double, value("contentY") + messages->height() / 2));
        const auto shown = row ? row->property("row").value<ChatRow>() : ChatRow();
        return std::pair(shown.messageValue().key + shown.text, row ? row->mapToScene({0, 0}).y() : 0);
    };
    /// Scrolls on, while somebody writes, and says whether the line that is read stays where it is then.
    const auto readsOn = [&](double step, bool isSpokenTo) {
        // The content need not start at 0, so the range runs from originY to the last full screen,
        // and the scroll step is kept within it.
        const double top = value("originY");
        const double end = top + value("contentHeight") - messages->height();
        messages->setProperty("contentY", std::clamp(value("contentY") + step, top, end));
        // Measured after the scroll step, so that a difference comes from what loads or arrives
        // during the wait.
        const auto before = read();
        if (isSpokenTo)
            service.send("POST", "/api/social/chat/1/send", {{"content", "x"}, {"message_type", "text"}},
                         token);
        QTest::qWait(20);
        const auto after = read();
        return after.first == before.first && std::abs(after.second - before.second) < 2;
    };
    int moves = 0;
    int turn = 0;
    // Up by 400 a turn, with a message from the other side at turns 5, 15, 25 and so on. It ends
    // at the top once hasNewer is true, so the newest have been pushed out on the way; 300 turns
    // are the limit.
    for (;
         turn < 300 && !(value("contentY") - value("originY") < 1 && messages->property("hasNewer").toBool());
         ++turn)
        moves += !readsOn(-400, turn % 10 == 5);
    EXPECT_LT(turn, 300) << "the first message of all";
    EXPECT_EQ(moves, 0);
    // Back down until nothing newer is left and distance is below 1. The other side writes only
    // while distance is above 2000, so the end does not keep moving away.
    for (turn = 0; turn < 300 && (value("distance") >= 1 || messages->property("hasNewer").toBool()); ++turn)
        moves += !readsOn(400, turn % 10 == 5 && value("distance") > 2000);
    EXPECT_LT(turn, 300) << "the last one";
    EXPECT_EQ(moves, 0);
}
