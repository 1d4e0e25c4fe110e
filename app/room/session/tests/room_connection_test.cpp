/*
 * Checks how a room's connection is lost, retried, given up and refused, against a TestService
 * that can stop, restart, freeze or reject. Waiting times of the connection run on the
 * SleepingClock and pass only through advance(), while network traffic takes real time and is
 * awaited with waitUntil(). A test therefore moves the clock to the moment of an attempt and then
 * waits for its outcome. Openings, notices and received frames are collected from the start and
 * compared at the end.
 */
#include "app/room/session/room_connection_manager.h"

#include "service/test_service.h"
#include "tests/support/core_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

/// Winds like any clock of a test; while the machine sleeps, only the time of day goes on.
class SleepingClock : public TestClock {
public:
    QDateTime now() const override { return TestClock::now().addMSecs(slept.count()); }
    milliseconds slept{};
};

// Every test begins with an open connection that has received at least one frame, and with
// `openings` at 1. If an assertion in SetUp() fails, the body of the test is not run.
class RoomConnectionTest : public testing::Test {
protected:
    using Status = RoomConnectionStatus;

    void SetUp() override {
        service.addUser("li", "li@example.com", "secret1");
        waitFor(client.session.login("li", "secret1"));
        const QJsonObject room{{"name", "Friday"}, {"video_url", "http://a/1"}};
        code = service.send("POST", "/rooms/", room, client.api.accessToken()).json()["room_code"].toString();
        state = std::make_unique<RoomState>(Json{{"room_code", code}}, "li");
        connection =
            std::make_unique<RoomConnectionManager>(clock, client.session, client.api, socket, *state);
        // Listening starts before connectRoom(), so the first opening is counted and a notice
        // given for it would show up in the tests.
        QObject::connect(state.get(), &RoomState::noticed,
                         [&](const QString& text) { notices.append(text); });
        QObject::connect(&socket, &RoomChannel::opened, [&] { ++openings; });
        connection->connectRoom();
        ASSERT_TRUE(becomes(Status::connected));
        ASSERT_TRUE(waitUntil([&] { return hasHeard; }));
    }
    bool becomes(Status status) {
        return waitUntil([&] { return state->view().connectionStatus == status; });
    }

    TestService service;
    QString code;
    QTemporaryDir folder;
    CoreClient client{service.origin(), folder.path(), std::make_unique<SleepingClock>()};
    // The client owns the clock; this reference gives access to `slept`. The cast holds because
    // the line above hands over a SleepingClock, and `client` must stay declared before it.
    SleepingClock& clock = static_cast<SleepingClock&>(client.clock);
    RoomSocket socket{clock};
    std::unique_ptr<RoomState> state;
    std::unique_ptr<RoomConnectionManager> connection;
    QStringList notices;
    int openings = 0;
    bool hasHeard = false;
    // Connected while the fixture is built, so no frame can come before somebody listens. It needs
    // `socket` to be declared above.
    QMetaObject::Connection heard =
        QObject::connect(&socket, &RoomSocket::frameReceived, [this] { hasHeard = true; });
};

TEST_F(RoomConnectionTest, ComesBackAfterARestartAndSaysSoOnce) {
    service.restart();
    ASSERT_TRUE(becomes(Status::reconnecting));
    EXPECT_TRUE(state->showReconnect());
    // 2900 ms and 100 ms make the 3 s of the first wait; just before its end no second opening may
    // have happened.
    clock.advance(2900ms);
    EXPECT_EQ(openings, 1);
    clock.advance(100ms);
    ASSERT_TRUE(becomes(Status::connected));
    EXPECT_TRUE(waitUntil([&] { return !notices.isEmpty(); }));
    // Exactly one entry also means that the first connection, made in SetUp(), gave no such
    // notice.
    EXPECT_EQ(notices, QStringList("已恢复同步"));
    EXPECT_EQ(openings, 2);
    EXPECT_FALSE(state->showReconnect());
}

TEST_F(RoomConnectionTest, WhatIsSaidAtAnyMomentIsHeardOrRefused) {
    service.restart();
    ASSERT_TRUE(becomes(Status::reconnecting));
    bool isSent = false, isHeard = false;
    QObject::connect(&socket, &RoomSocket::frameReceived,
                     [&](const QString& text) { isHeard = isHeard || text.contains("\"hi\""); });
    QTimer impatience;
    // A timer of 0 fires on each turn of the event loop, so sending is tried throughout the
    // reconnecting. The || stops after the first send() that returns true: "hi" goes out once, at
    // the earliest moment the socket accepts it, and must then come back.
    QObject::connect(&impatience, &QTimer::timeout, [&] {
        isSent = isSent || socket.send({{"type", "chat_message"}, {"message", "hi"}});
    });
    impatience.start(0);
    clock.advance(3s);
    EXPECT_TRUE(waitUntil([&] { return isHeard; }, 5000));
}

TEST_F(RoomConnectionTest, GivesUpAfterTenAttemptsButNotForGood) {
    service.stop();
    ASSERT_TRUE(becomes(Status::reconnecting));
    // The waits grow as 3, 6, 9 s and so on up to 30 s for the tenth. An attempt fails in real
    // time, so its count is awaited before the clock moves on.
    for (int attempt = 1; attempt <= 10; ++attempt) {
        clock.advance(std::min<milliseconds>(attempt * 3s, 30s));
        ASSERT_TRUE(waitUntil([&] { return state->reconnectAttempts() == attempt; })) << attempt;
    }
    EXPECT_TRUE(becomes(Status::disconnected));
    EXPECT_TRUE(state->showReconnect()) << "with its button";
    clock.advance(10min);
    EXPECT_EQ(openings, 1);
    // After giving up, a service that is back is reached through retryConnection().
    service.restart();
    connection->retryConnection();
    EXPECT_TRUE(becomes(Status::connected));
}

TEST_F(RoomConnectionTest, NoticesALineThatWentDeadInSilence) {
    // A frozen service keeps the line open but says nothing. Silence is borne for 14 s and ends
    // the connection at 15 s; the 3 s further down are the first wait before a new attempt.
    service.freeze(true);
    clock.advance(14s);
    EXPECT_TRUE(state->isConnected()) << "it is only asked";
    clock.advance(1s);
    EXPECT_TRUE(becomes(Status::reconnecting));
    service.freeze(false);
    clock.advance(3s);
    EXPECT_TRUE(becomes(Status::connected));
}

TEST_F(RoomConnectionTest, ConnectsAnewWhenTheMachineHasSlept) {
    // The time of day jumps by an hour while the clock itself moves by only 5 s. The service never
    // closed the line, so the second opening comes from the jump alone.
    clock.slept = 1h;
    clock.advance(5s);
    EXPECT_TRUE(waitUntil([&] { return openings == 2 && !notices.isEmpty(); }));
    EXPECT_TRUE(state->isConnected());
    EXPECT_EQ(notices, QStringList("已恢复同步"));
}

TEST_F(RoomConnectionTest, DoesNotLookForARoomThatItCannotEnter) {
    QStringList reasons;
    // A signal connection belongs to one manager, so this is called again after `connection` has
    // been replaced.
    const auto listen = [&] {
        QObject::connect(connection.get(), &RoomConnectionManager::shutOut,
                         [&](const QString& reason) { reasons << reason; });
    };
    listen();
    service.send("DELETE", "/rooms/" + code, {}, client.api.accessToken());
    EXPECT_TRUE(waitUntil([&] { return !reasons.isEmpty(); }));
    // Being shut out is final for this manager: neither the passing of a minute nor a retry by
    // hand may open the socket again.
    clock.advance(1min);
    connection->retryConnection();
    EXPECT_EQ(openings, 1);

    service.addUser("wang", "wang@example.com", "secret1");
    const QString wang =
        service.postForm("/token", "username=wang&password=secret1").json()["access_token"].toString();
    const QJsonObject room{{"name", "Saturday"}, {"video_url", "http://a/1"}};
    code = service.send("POST", "/rooms/", room, wang).json()["room_code"].toString();
    state = std::make_unique<RoomState>(Json{{"room_code", code}}, "li");
    connection = std::make_unique<RoomConnectionManager>(clock, client.session, client.api, socket, *state);
    listen();
    // The new room belongs to wang and li never joined it, so this attempt ends in shutOut as
    // well, with a reason of its own.
    connection->connectRoom();
    EXPECT_TRUE(waitUntil([&] { return reasons.size() == 2; }));
    EXPECT_EQ(reasons, (QStringList{"房间已删除", "您不在该房间中"}));
}

TEST_F(RoomConnectionTest, GetsANewTokenWhenTheServiceRefusesTheOldOne) {
    // The login has to be repeated to get a token that lives 1 s, and 1500 ms of real time let it
    // run out. Tokens given after the change to 600 s last for the rest of the test.
    service.setAccessTokenSeconds(1);
    waitFor(client.session.login("li", "secret1"));
    runFor(1500);
    service.setAccessTokenSeconds(600);
    service.restart();
    // So it tries with the old one.
    service.breakNext({.path = "/auth/refresh", .status = 500});
    // The first round still has the expired token, because its refresh fails; the second can get a
    // new one. Advancing 6 s covers the first wait of 3 s as well as the second of 6 s. `hasHeard`
    // is cleared each time, so after the loop it speaks of the second round, and the result of
    // waiting is left unchecked because the first hears nothing.
    for (int attempt = 1; attempt <= 2; ++attempt) {
        ASSERT_TRUE(becomes(Status::reconnecting));
        hasHeard = false;
        clock.advance(6s);
        waitUntil([&] { return hasHeard; }, 2000);
    }
    EXPECT_TRUE(hasHeard);
    EXPECT_EQ(notices, QStringList("已恢复同步")) << "not for the connection that was closed at once";
}

} // namespace
