/*
 * Runs real clients against a test service in demo mode and checks that private chat lines arrive
 * once and in order while the service is stopped, restarted or frozen. Each Side logs in and holds
 * an open chat; a test makes it speak, breaks the line and moves the clients' clocks forward by
 * hand, so that timeouts need not be waited for. What a timeline shows is then compared with the
 * lines that the draft took. Other tests cover unread counts, refused lines and reading far back
 * in the history.
 */
#include "app/social/messaging/private_chat_keeper.h"

#include "app/chat/chat.h"
#include "app/chat/stickers/stickers.h"
#include "app/library/library.h"
#include "app/room/lobby/room_lobby.h"
#include "app/room/record/room_record.h"
#include "app/social/messaging/messaging.h"
#include "app/social/social.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QElapsedTimer>
#include <QSignalSpy>
#include <gtest/gtest.h>

namespace {

/// One side of the chat between demo and xiaoyu, of 600 messages.
struct Side {
    // The partner has to be set before enter(), which opens the chat with it.
    Side(const TestService& service, const QString& name, qint64 partner)
        : client(service.origin(),
                 {addLibrary, addStickers, addChat, addSocial, addRoomRecord, addRoomLobby, addMessaging}) {
        waitFor(client.session.login(name, "kivora-demo"));
        partner_ = {1, partner, "partner", {}};
        enter();
    }
    void enter() {
        chat = keeper().open(partner_);
        // Somebody scrolls up as soon as there is a connection.
        QObject::connect(chat.get(), &PrivateChat::connectionChanged, chat.get(),
                         &PrivateChat::loadOlderMessages);
        // Connecting comes last, so that the handler above doesn't miss the first change of the
        // connection.
        chat->connectChat();
    }
    // Gives the chat up to the keeper. Until enter() has opened another, say() and lines() must
    // not be called, because they use chat without a check.
    void leave() { keeper().leave(std::move(chat)); }
    PrivateChatKeeper& keeper() { return client.context.get<PrivateChatKeeper>(); }
    // A side that has left its chat counts as ready, so waiting for both sides doesn't hang on it.
    bool isReady() const { return !chat || (chat->isConnected() && chat->historyLoaded()); }
    /// What was said after the demo's own lines.
    QStringList lines(const QString& mark) const {
        QStringList texts;
        for (const ChatMessagePtr& message : chat->timeline()->messages())
            if (message->text.startsWith(mark))
                texts.append(message->text);
        return texts;
    }
    /// Types it and presses Enter until it is taken.
    bool say(const QString& text) {
        // The emptied draft is the sign that a line was taken, which doesn't yet mean delivered. A
        // refused line stays in the draft and is overwritten by the next call.
        chat->draft()->setText(text);
        chat->draft()->send();
        return chat->draft()->text().isEmpty();
    }

    // Declared before chat and so destroyed after it: the chat goes while the client it came from
    // still exists.
    TestClient client;
    ChatPartner partner_;
    std::unique_ptr<PrivateChat> chat;
};

struct PrivateChatTest : testing::Test {
    // Members are built in this order, and both sides log in while they are built, so the service
    // must come first. The numbers are the partners' ids: demo is user 1 and writes to 2, xiaoyu
    // the reverse.
    TestService service{{"--demo"}};
    Side demo{service, "demo", 2};
    Side xiaoyu{service, "xiaoyu", 1};

    PrivateChatTest() {
        EXPECT_TRUE(waitUntil([&] { return demo.isReady() && xiaoyu.isReady(); }));
    }
    void advance(milliseconds time) {
        for (Side* side : {&demo, &xiaoyu})
            side->client.clock.advance(time);
    }
    /// Lets time pass until both are connected again.
    bool comesBack() {
        // Gives up after 30 simulated seconds. The short real wait in each step lets the network
        // answer before the clocks move on.
        for (int second = 0; second < 30; ++second) {
            advance(1s);
            if (waitUntil([&] { return demo.isReady() && xiaoyu.isReady(); }, 100))
                return true;
        }
        return false;
    }
};

} // namespace

TEST_F(PrivateChatTest, EachLineArrivesOnceAndInOrderWhateverBreaks) {
    QStringList said[2];
    Side* const sides[] = {&demo, &xiaoyu};
    const auto talk = [&](int count) {
        for (int line = 0; line < count; ++line) {
            for (int who = 0; who < 2; ++who) {
                // The number is the count of lines taken so far, so a refused line leaves no gap:
                // if "d 12" is refused, the next attempt is "d 12" again.
                const QString text = QStringLiteral("%1 %2").arg(who ? "x" : "d").arg(said[who].size());
                if (sides[who]->say(text))
                    said[who].append(text);
            }
            runFor(1);
        }
    };
    talk(10);
    service.stop();
    talk(10);
    service.restart();
    talk(5);
    ASSERT_TRUE(comesBack());
    talk(10);

    // The line goes dead while they write.
    service.freeze(true);
    talk(10);
    // A frozen service doesn't hang up, so only passing time can tell the clients that the line is
    // dead. After 16 + 11 = 27 seconds demo must have noticed.
    advance(16s);
    advance(11s);
    EXPECT_FALSE(demo.chat->isConnected());
    // Once the loss is known, a line is refused with a notice instead of being kept for later. It
    // never enters said, so it must not turn up in a timeline either.
    EXPECT_FALSE(demo.say("too soon"));
    EXPECT_EQ(demo.client.notices.text(), "发送消息失败: 连接已断开");
    service.freeze(false);
    ASSERT_TRUE(comesBack());
    talk(10);

    // Each side tries 55 lines. Without this lower bound the comparison below would also pass if
    // nearly all had been refused.
    EXPECT_GT(said[0].size(), 35);
    for (const Side* side : sides) {
        EXPECT_TRUE(waitUntil([&] { return side->lines("d ").size() >= said[0].size(); }, 3000));
        EXPECT_TRUE(waitUntil([&] { return side->lines("x ").size() >= said[1].size(); }, 3000));
        // The waits above only ask for enough lines; comparing the joined texts finds those that
        // are missing, doubled or out of order.
        EXPECT_EQ(side->lines("d ").join(','), said[0].join(','));
        EXPECT_EQ(side->lines("x ").join(','), said[1].join(','));
    }
    EXPECT_TRUE(demo.chat->unsent().isEmpty());
}

TEST_F(PrivateChatTest, LinesOfTwoDevicesArriveAroundTwentyBreaksThoughTheirPageWasLeft) {
    Side phone{service, "demo", 2};
    Side* const devices[] = {&demo, &phone};
    QStringList said[2];
    const auto talk = [&] {
        // Both texts are made before either is sent, so if all are taken the lines run "d 0", "d
        // 哈哈", "d 2", "d 哈哈". The repeated words show that equal texts are not merged into one.
        for (int device = 0; device < 2; ++device)
            for (const QString& words : {QString::number(said[device].size()), QStringLiteral("哈哈")})
                if (const QString line = (device ? "p " : "d ") + words; devices[device]->say(line))
                    said[device].append(line);
    };
    // The fixture's advance() knows only demo and xiaoyu, so the phone's clock has to be moved
    // here as well.
    const auto pass = [&](milliseconds time) {
        advance(time);
        phone.client.clock.advance(time);
    };
    for (int round = 0; round < 20; ++round) {
        ASSERT_TRUE(waitUntil([&] { return demo.isReady() && phone.isReady(); })) << round;
        talk();
        // Breaks the line at differing moments after the first lines were sent.
        runFor(round % 3);
        // Rounds 3, 7, 11, 15 and 19 freeze the service, the other fifteen stop it. Demo leaves in
        // even rounds and the phone in odd ones.
        const bool isSilent = round % 4 == 3;
        if (isSilent)
            service.freeze(true);
        else
            service.stop();
        talk();
        // Leaves while the line is broken, so what was just said has to be delivered without an
        // open page.
        devices[round % 2]->leave();
        if (isSilent) {
            pass(16s);
            pass(11s);
            service.freeze(false);
        } else {
            service.restart();
        }
        const auto hasArrived = [&](int device) {
            pass(1s);
            return xiaoyu.lines(device ? "p " : "d ").size() >= said[device].size();
        };
        EXPECT_TRUE(waitUntil([&] { return hasArrived(round % 2); })) << round;
        devices[round % 2]->enter();
    }
    EXPECT_TRUE(waitUntil([&] { return pass(1s), demo.chat->isSettled() && phone.chat->isSettled(); }));
    // Four lines a round make 80 at most for each device.
    EXPECT_GT(said[0].size(), 50);
    for (const Side* side : {&demo, &phone, &xiaoyu}) {
        // A timeline may hold only the newest part of the conversation, so every attempt asks for
        // an older page too.
        const auto hasAll = [&] {
            side->chat->loadOlderMessages();
            return side->lines("d ").size() >= said[0].size() && side->lines("p ").size() >= said[1].size();
        };
        EXPECT_TRUE(waitUntil(hasAll, 3000));
        EXPECT_EQ(side->lines("d ").join(',').toStdString(), said[0].join(',').toStdString());
        EXPECT_EQ(side->lines("p ").join(',').toStdString(), said[1].join(',').toStdString());
    }
}

TEST_F(PrivateChatTest, AChatThatWasLeftReadsNothing) {
    const auto tokenOf = [](const Side& side) { return side.client.context.get<ApiClient>().accessToken(); };
    const auto unread = [&] {
        return service.get("/api/social/unread-count", tokenOf(demo)).json()["total_unread"].toInt();
    };
    const int before = unread();
    service.freeze(true);
    ASSERT_TRUE(demo.say("d waits"));
    demo.leave();
    service.restart();
    service.send("POST", "/api/social/chat/1/send", {{"content", "x meanwhile"}}, tokenOf(xiaoyu));
    // Seeing this line at xiaoyu proves that the chat demo left has sent what was waiting. Only
    // then does the unread count say whether it also read the answer.
    ASSERT_TRUE(waitUntil([&] { return advance(1s), xiaoyu.lines("d waits").size() == 1; }));
    EXPECT_EQ(unread(), before + 1);
    demo.enter();
    EXPECT_TRUE(waitUntil([&] { return unread() == before; }));
}

TEST_F(PrivateChatTest, ARefusedLineComesBackBeforeWhatWasTypedSince) {
    // One character above the limit of 100.
    demo.chat->draft()->setText(QString(101, u'a'));
    demo.chat->draft()->send();
    EXPECT_EQ(demo.client.notices.text(), "消息长度不能超过100字，当前101字");
    demo.chat->draft()->setText("去死");
    demo.chat->draft()->send();
    EXPECT_EQ(demo.chat->draft()->text(), "去死");

    const QString token =
        service.postForm("/token", "username=xiaoyu&password=kivora-demo").json()["access_token"].toString();
    // Blocks demo, user 1, directly at the service. Demo's client hasn't heard of it yet, so the
    // next two lines are still taken and are refused only later.
    service.send("POST", "/api/social/blacklist/block", {{"user_id", 1}}, token);
    EXPECT_TRUE(demo.say("one"));
    EXPECT_TRUE(demo.say("two"));
    // An error belongs to the oldest request, and this one is younger.
    demo.chat->loadOlderMessages();
    demo.chat->draft()->setText("three");
    EXPECT_TRUE(waitUntil([&] { return demo.chat->draft()->text() == "one two three"; }));
    EXPECT_TRUE(waitUntil([&] { return !demo.chat->loadingOlder(); }));
    const auto& blocks = demo.client.context.get<BlockRecord>();
    EXPECT_TRUE(waitUntil([&] { return blocks.theyBlockedMe(2); }));
    demo.leave();
    demo.enter();
    EXPECT_EQ(demo.chat->draft()->text(), "one two three");
    ASSERT_TRUE(waitUntil([&] { return demo.isReady(); }));

    // Whoever writes again has ended it.
    service.send("DELETE", "/api/social/blacklist/unblock/1", {}, token);
    EXPECT_TRUE(xiaoyu.say("x"));
    EXPECT_TRUE(waitUntil([&] { return !blocks.theyBlockedMe(2); }));
}

TEST_F(PrivateChatTest, TheReaderFarBackHearsOfNewLines) {
    int requests = 0;
    bool wasLoading = false;
    QObject::connect(demo.chat.get(), &PrivateChat::historyChanged, [&] {
        // Counts only the change from idle to loading, since historyChanged may also come while a
        // request is running.
        requests += demo.chat->loadingOlder() && !std::exchange(wasLoading, demo.chat->loadingOlder());
        wasLoading = demo.chat->loadingOlder();
    });
    // The second call on each page must not start another request, hence 11 requests for 22 calls.
    for (int page = 0; page < 11; ++page) {
        demo.chat->loadOlderMessages();
        demo.chat->loadOlderMessages();
        xiaoyu.say(QStringLiteral("x %1").arg(page));
        ASSERT_TRUE(waitUntil([&] { return !demo.chat->loadingOlder(); }));
    }
    EXPECT_EQ(requests, 11);
    EXPECT_TRUE(demo.chat->hasNewer());
    QSignalSpy waits(demo.chat.get(), &PrivateChat::messageWaits);
    xiaoyu.say("x new");
    EXPECT_TRUE(waitUntil([&] { return !waits.isEmpty(); }));
    EXPECT_EQ(demo.lines("x new").size(), 0);

    // One's own line leads back to the end.
    demo.say("d own");
    EXPECT_TRUE(waitUntil([&] { return demo.lines("d own").size() == 1; }));
    EXPECT_FALSE(demo.chat->hasNewer());
    // "x 0" to "x 10" are eleven lines, and "x new" is the twelfth.
    EXPECT_EQ(demo.lines("x ").size(), 12);
}
