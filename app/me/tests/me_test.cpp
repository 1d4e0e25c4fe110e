/*
 * Tries the check-in, the invitation and the annual report against a real TestService with demo
 * data, through a client that is logged in before each test. breakNext() replaces the reply to one
 * coming request, so the request after it works again. Hours pass by moving the client's clock.
 */
#include "app/core/notices.h"
#include "app/me/annual_report_page.h"
#include "app/me/check_in.h"
#include "app/me/check_in_page.h"
#include "app/me/invite_page.h"
#include "app/me/me.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QGuiApplication>
#include <gtest/gtest.h>

namespace {

struct MeTest : testing::Test {
    TestService service{{"--demo"}};
    TestClient client{service.origin(), {addMe}};
    // Taken from the client's context, so it must stay declared after the client, as the client
    // must after the service whose origin it needs.
    CheckIn& checkIn = client.context.get<CheckIn>();

    MeTest() { waitFor(client.session.login("demo", "kivora-demo")); }
};

} // namespace

TEST_F(MeTest, ACheckInCountsForOneDayAndOnePerson) {
    // Before the first refresh the answer is unknown, which is not the same as "not yet".
    EXPECT_FALSE(checkIn.isDone().isValid());
    waitFor(checkIn.refresh());
    EXPECT_EQ(checkIn.isDone(), QVariant(false));
    const int days = checkIn.totalCheckIns();
    EXPECT_GT(days, 0);
    EXPECT_EQ(checkIn.recentCheckIns().size(), 10);

    const auto page = client.create<CheckInPage>("Kivora.Me");
    page->checkIn();
    // The page's checkIn() returns nothing to wait for, so the new total is the sign that it went
    // through.
    ASSERT_TRUE(waitUntil([&] { return checkIn.totalCheckIns() == days + 1; }));
    EXPECT_EQ(checkIn.isDone(), QVariant(true));
    EXPECT_EQ(client.notices.text(), "打卡成功，积分 +10");
    page->checkIn();
    EXPECT_EQ(client.notices.text(), "今天已经打卡过了");
    // The second tap was answered from what CheckIn already knew; only the first reached the
    // service.
    EXPECT_EQ(service.requestCount("/api/check_in/daily"), 1);

    // A client that is left open overnight.
    service.breakNext({.path = "/api/check_in/status",
                       .status = 200,
                       .body = R"({"code": 1, "data": {"total_check_ins": 1}})"});
    client.clock.advance(4h);
    // Nobody called refresh() here. The total of 1 exists only in the prepared reply, so seeing it
    // proves that CheckIn asked again by itself.
    ASSERT_TRUE(waitUntil([&] { return checkIn.totalCheckIns() == 1; }));
    EXPECT_EQ(checkIn.isDone(), QVariant(false));

    // Another day may have begun where the service is.
    const auto comeBack = [] { emit qGuiApp->applicationStateChanged(Qt::ApplicationActive); };
    comeBack();
    // The state was loaded just now, so coming back to the foreground asks for nothing; two hours
    // later it does.
    EXPECT_FALSE(checkIn.isLoading());
    client.clock.advance(2h);
    comeBack();
    EXPECT_TRUE(checkIn.isLoading());

    waitFor(client.session.login("xiaoyu", "kivora-demo"));
    EXPECT_NE(checkIn.totalCheckIns(), 1) << "that was somebody else";
}

TEST_F(MeTest, AnInvitationSaysWhenItCannotBeLoaded) {
    service.breakNext({.path = "/api/promotion/info", .status = 500});
    const auto page = client.create<InvitePage>("Kivora.Me");
    ASSERT_TRUE(waitUntil([&] { return !page->loading()->isLoading(); }));
    EXPECT_EQ(page->loading()->errorText(), "500");
    // Valid JSON with status 200, yet no record: it has to end as an error and not as an empty
    // page.
    service.breakNext({.path = "/api/promotion/info", .status = 200, .body = "null"});
    page->load();
    ASSERT_TRUE(waitUntil([&] { return !page->loading()->isLoading(); }));
    EXPECT_NE(page->loading()->errorText(), "");
    page->load();
    ASSERT_TRUE(waitUntil([&] { return page->loading()->isThere(); }));
    EXPECT_NE(page->code(), "");
}

TEST_F(MeTest, AnAnnualReportIsShownToWhoItIsAbout) {
    service.breakNext({.path = "/api/reports/annual", .status = 500});
    const auto page = client.create<AnnualReportPage>("Kivora.Me");
    QString title;
    QObject::connect(page->webview(), &WebView::titleChanged, [&](const QString& now) { title = now; });
    ASSERT_TRUE(waitUntil([&] { return !page->isLoading(); }, 20000));
    EXPECT_NE(page->errorText(), "");
    page->reload();
    ASSERT_TRUE(waitUntil([&] { return !page->isLoading(); }, 20000));
    EXPECT_EQ(page->errorText(), "");
    // The title comes from the web page itself, so it shows that the report was really loaded.
    EXPECT_EQ(title, "年度报告");
}
