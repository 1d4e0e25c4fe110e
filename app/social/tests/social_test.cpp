/*
 * Tests blocking and the unread count with two users on a test service. The client is signed in as
 * li, while may acts through plain requests with a token of her own. Time is moved by hand through
 * the client's clock, so polls come when a test wants them.
 */
#include "app/social/block_record.h"
#include "app/social/social.h"
#include "app/social/unread_message_counter.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

// The users are added in this order to an empty service, so li has id 1 and may has id 2; the
// requests below rely on it. The dialog is registered without a real view, as tests answer it by
// closing its route.
struct SocialTest : testing::Test {
    TestService service;
    TestClient client{service.origin(), {addSocial}};
    BlockRecord& blocks = client.context.get<BlockRecord>();
    UnreadMessageCounter& counter = client.context.get<UnreadMessageCounter>();

    SocialTest() {
        service.addUser("li", "li@example.com", "secret1");
        service.addUser("may", "may@example.com", "secret1");
        client.navigator.add("ConfirmDialog", QUrl("qrc:/none.qml"), Route::Dialog);
        waitFor(client.session.login("li", "secret1"));
    }
    QString tokenOf(const QByteArray& name) {
        return service.postForm("/token", "username=" + name + "&password=secret1")
            .json()["access_token"]
            .toString();
    }
    /// Presses a button of the question that is open.
    void answer(bool isYes) {
        // The question opens a moment after the call that asks it, so its route has to be waited
        // for.
        EXPECT_TRUE(waitUntil([&] { return client.navigator.top() != nullptr; }));
        client.navigator.top()->close(isYes);
    }
};

constexpr qint64 may = 2;

} // namespace

TEST_F(SocialTest, ABlockIsKnownEverywhereUntilTheSessionEnds) {
    int changes = 0;
    QObject::connect(&blocks, &BlockRecord::changed, [&] { ++changes; });
    Task<bool> blocking = blocks.block(may, "may", "测试");
    answer(false);
    EXPECT_FALSE(waitFor(blocking));
    EXPECT_FALSE(blocks.iBlockedThem(may));

    // Set after the declined question, so that it is the confirmed request that is refused.
    service.breakNext(
        {.path = "/api/social/blacklist/block", .status = 400, .body = R"({"detail":"太快了"})"});
    blocking = blocks.block(may, "may", "测试");
    answer(true);
    EXPECT_FALSE(waitFor(blocking));
    EXPECT_EQ(client.notices.text(), "拉黑失败: 太快了");

    blocking = blocks.block(may, "may", "测试");
    answer(true);
    EXPECT_TRUE(waitFor(blocking));
    EXPECT_TRUE(blocks.iBlockedThem(may));
    // May blocks li, whose client learns of it only through the check that follows.
    service.send("POST", "/api/social/blacklist/block", {{"user_id", 1}}, tokenOf("may"));
    waitFor(blocks.check(may));
    EXPECT_TRUE(blocks.theyBlockedMe(may));
    service.breakNext({.path = "/api/social/blacklist/check", .status = 500});
    waitFor(blocks.check(may));
    EXPECT_TRUE(blocks.theyBlockedMe(may)) << "no answer is no news";
    // One change for the own block and one for the block by may. The declined, the refused and the
    // unanswered attempts announce nothing.
    EXPECT_EQ(changes, 2);

    Task<bool> unblocking = blocks.unblock(may, "may");
    answer(true);
    EXPECT_TRUE(waitFor(unblocking));
    EXPECT_FALSE(blocks.iBlockedThem(may));
    waitFor(client.session.logout());
    EXPECT_FALSE(blocks.theyBlockedMe(may));
}

TEST_F(SocialTest, TheUnreadCountOutlivesAFailedPoll) {
    const QString token = tokenOf("may");
    // The first chat of a fresh service gets id 1, which the path in write() uses.
    service.send("POST", "/api/social/chat/create", {{"other_user_id", 1}}, token);
    const auto write = [&] {
        service.send("POST", "/api/social/chat/1/send", {{"content", "hi"}, {"message_type", "text"}}, token);
    };
    write();
    counter.startPolling();
    ASSERT_TRUE(waitUntil([&] { return counter.total() == 1; }));
    write();
    service.breakNext({.path = "/api/social/unread-count", .status = 500});
    waitFor(counter.refresh());
    // Two messages wait by now, but the failed request must leave the last known count.
    EXPECT_EQ(counter.total(), 1);
    client.clock.advance(30s);
    EXPECT_TRUE(waitUntil([&] { return counter.total() == 2; }));

    waitFor(client.session.logout());
    EXPECT_EQ(counter.total(), 0);
    const int asked = service.requestCount("/api/social/unread-count");
    // Long enough for four polls, had the timer outlived the session.
    client.clock.advance(2min);
    EXPECT_EQ(service.requestCount("/api/social/unread-count"), asked);
}
