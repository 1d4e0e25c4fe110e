/*
 * Follows reports, bans and deletion requests through a demo service, from the administrator's
 * pages to what the people concerned notice. Pages and the decision object are created without
 * their views, so the tests close dialogs themselves and call what a sheet would call. Most steps
 * start work that nobody waits for; the helpers therefore wait for a list, a dialog or a notice
 * before they go on.
 */
#include "app/admin/reports/admin_reports.h"
#include "app/admin/reports/deletion_requests_admin_page.h"
#include "app/admin/reports/moderation_decision.h"
#include "app/admin/reports/reported_users_admin_page.h"
#include "app/admin/reports/reports_admin_page.h"
#include "app/room/reports/my_reports_page.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

class AdminReports : public testing::Test {
protected:
    AdminReports() { waitFor(client.session.login("demo", "kivora-demo")); }

    // Loads the list again and copies its items out of the model, so they stay usable when the
    // list changes.
    template <class Item> std::vector<Item> loaded(PagedListModel& pages) {
        pages.refresh();
        EXPECT_TRUE(waitUntil([&] { return !pages.isLoading(); }));
        std::vector<Item> items;
        for (int row = 0; row < pages.count(); ++row)
            items.push_back(pages.data(pages.index(row), Qt::UserRole).value<Item>());
        return items;
    }
    /// Answers what has been asked on top.
    void answer(const char* dialog, const QVariant& choice) {
        // The dialog opens some time after the call that asks for it, and its name makes sure that
        // the right one is answered.
        ASSERT_TRUE(
            waitUntil([&] { return client.navigator.top() && client.navigator.top()->name() == dialog; }));
        client.navigator.top()->close(choice);
    }
    QString nextNotice() {
        // Waits first, because the notice comes after the service has answered, and dismisses it
        // so that the next call sees a new one.
        EXPECT_TRUE(waitUntil([&] { return client.notices.isShown(); }));
        const QString text = client.notices.text();
        client.notices.dismiss();
        return text;
    }

    TestService service{{"--demo"}};
    TestClient client{service.origin(), {addAdminReports}};
};

} // namespace

TEST_F(AdminReports, WhoeverReportedARoomReadsWhatCameOfIt) {
    const auto page = client.create<ReportsAdminPage>("Kivora.AdminReports");
    page->setFilter(RoomReport::Pending);
    const auto pending = loaded<RoomReport>(*page->reports());
    const auto own = std::ranges::find(pending, "demo", &RoomReport::reporterName);
    ASSERT_NE(own, pending.end());
    EXPECT_EQ(own->ownerName, "ahang");
    EXPECT_TRUE(std::ranges::all_of(pending, &RoomReport::canBeProcessed));

    const auto decision = client.create<ModerationDecision>("Kivora.AdminReports");
    int accepted = 0;
    QObject::connect(decision.get(), &ModerationDecision::saved, [&] { ++accepted; });
    // Hits only the first attempt; the same decision then goes through with the second call.
    service.breakNext({.path = "/api/admin/reports", .status = 500, .body = R"({"detail": "稍后再试"})"});
    decision->process(*own, "谢谢");
    EXPECT_EQ(nextNotice(), "处理失败: 稍后再试");
    EXPECT_EQ(accepted, 0);
    decision->process(*own, "谢谢");
    ASSERT_TRUE(waitUntil([&] { return accepted == 1; }));

    // The filter still asks for pending reports, so the processed one is gone from the list.
    EXPECT_EQ(loaded<RoomReport>(*page->reports()).size(), pending.size() - 1);
    // The same account made the report, so its own page has to show the state, the note and the
    // time of the decision.
    const auto mine = client.create<MyReportsPage>("Kivora.RoomReports");
    const auto reports = loaded<RoomReport>(*mine->reports());
    const auto seen = std::ranges::find(reports, own->id, &RoomReport::id);
    ASSERT_NE(seen, reports.end());
    EXPECT_EQ(seen->state, RoomReport::Processed);
    EXPECT_EQ(seen->adminNote, "谢谢");
    EXPECT_NE(seen->processedAt, "");

    // The reply is valid JSON but an object where a list is required, which has to show as an
    // error and not as an empty list.
    service.breakNext({.path = "/api/admin/reports", .status = 200, .body = R"({"reports": []})"});
    page->reports()->reset();
    ASSERT_TRUE(waitUntil([&] { return !page->reports()->isLoading(); }));
    EXPECT_EQ(page->reports()->errorText(), "服务器返回的数据无法读取");
}

// Counts may come as text: "7" is read as 7, while "many" gives 0. A record without is_active
// counts as banned, and a time keeps its microseconds.
TEST(ReportedUser, ReadsWhateverTheServiceSends) {
    const struct {
        Json record;
        qint64 count;
        const char* time;
        bool isBanned;
    } cases[] = {
        {{{"report_count", "7"}, {"is_active", 1}, {"last_report_time", nullptr}}, 7, "-", false},
        {{{"report_count", "many"}, {"is_active", true}, {"last_report_time", "昨天"}}, 0, "昨天", false},
        {{{"report_count", 2}, {"last_report_time", "2024-03-05T18:20:30.000120"}},
         2,
         "2024-03-05 18:20:30.000120",
         true},
        {{{"is_active", false}}, 0, "-", true}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.record.dump());
        const ReportedUser user = readReportedUser(one.record);
        EXPECT_EQ(user.name, "未知用户");
        EXPECT_EQ(user.reportCount, one.count);
        EXPECT_EQ(user.lastReportTime, one.time);
        EXPECT_EQ(user.isBanned, one.isBanned);
    }
}

TEST_F(AdminReports, ABannedPersonIsSignedOutUntilTheBanIsLifted) {
    const QByteArray moon = "username=moon&password=kivora-demo";
    const QString token = service.postForm("/token", moon).json()["access_token"].toString();
    const qint64 id = service.get("/users/me", token).json()["id"].toInteger();
    const QString own =
        service.postForm("/token", "username=demo&password=kivora-demo").json()["access_token"].toString();
    // The person has to be reported before the page can list them, and reported() relies on
    // finding them there.
    service.send("POST", QStringLiteral("/api/social/users/%1/report").arg(id), {{"reason", "剧透"}}, own);

    const auto page = client.create<ReportedUsersAdminPage>("Kivora.AdminReports");
    const auto reported = [&] {
        const auto users = loaded<ReportedUser>(*page->users());
        return *std::ranges::find(users, id, &ReportedUser::userId);
    };
    EXPECT_FALSE(reported().isBanned);

    const auto decision = client.create<ModerationDecision>("Kivora.AdminReports");
    bool isAccepted = false;
    QObject::connect(decision.get(), &ModerationDecision::saved, [&] { isAccepted = true; });
    // Opens the sheet and leaves the page waiting for its answer, while the decision is sent
    // separately below.
    page->ban(reported());
    const struct {
        ServiceFault fault;
        // The three kinds of failure differ in wording: a refusal with a reason, one without, and
        // no reply at all.
        const char* notice;
    } failures[] = {{{.status = 400, .body = R"({"detail": "不能封禁自己的账号"})"}, "不能封禁自己的账号"},
                    {{.status = 502}, "封禁失败"},
                    {{.drop = true}, "封禁失败: 网络连接失败，请检查网络后重试"}};
    for (const auto& one : failures) {
        ServiceFault fault = one.fault;
        fault.path = "/api/social/admin";
        service.breakNext(fault);
        decision->ban(id, "");
        EXPECT_EQ(nextNotice(), one.notice);
    }
    EXPECT_FALSE(isAccepted);
    // The blanks and the "&" check that the reason gets through as part of a query.
    decision->ban(id, " 剧透 & 刷屏 ");
    ASSERT_TRUE(waitUntil([&] { return isAccepted; }));
    // Closes the sheet as accepted, which is when the page marks the person as banned and says so.
    answer("BanUserSheet", true);
    EXPECT_EQ(nextNotice(), "封禁成功");
    EXPECT_TRUE(reported().isBanned);
    // The ban ends the session that was open (401) and also prevents a new one (403).
    EXPECT_EQ(service.get("/users/me", token).status, 401);
    EXPECT_EQ(service.postForm("/token", moon).status, 403);

    page->unban(reported());
    answer("ConfirmDialog", true);
    EXPECT_EQ(nextNotice(), "已取消封禁");
    // The page must have forgotten its own note of the ban, or the person would still be shown as
    // banned.
    EXPECT_FALSE(reported().isBanned);
    EXPECT_EQ(service.postForm("/token", moon).status, 200);

    // A 403 without any reason still gives the page's own text for missing rights.
    service.breakNext({.path = "/api/social/admin", .status = 403});
    page->users()->reset();
    ASSERT_TRUE(waitUntil([&] { return !page->users()->isLoading(); }));
    EXPECT_EQ(page->users()->errorText(), "无权限");
}

TEST_F(AdminReports, AnApprovedRequestDeletesTheAccount) {
    const auto page = client.create<DeletionRequestsAdminPage>("Kivora.AdminReports");
    const auto pending = loaded<DeletionRequest>(*page->requests());
    ASSERT_EQ(pending.size(), 2);
    EXPECT_EQ(pending[1].reason, "未提供原因");
    EXPECT_EQ(pending[1].processedTime, "");

    // The failed decision leaves the request pending, so the same one can be approved again.
    service.breakNext({.path = "/admin/deletion-requests", .status = 500});
    page->approve(pending[0]);
    answer("ConfirmDialog", true);
    EXPECT_EQ(nextNotice(), "处理失败: 服务器响应错误: 500");
    page->approve(pending[0]);
    answer("ConfirmDialog", true);
    EXPECT_EQ(nextNotice(), "已通过注销申请");
    page->reject(pending[1]);
    answer("ConfirmDialog", true);
    EXPECT_EQ(nextNotice(), "已拒绝注销申请");
    // Both requests are decided and the filter is still at pending.
    EXPECT_TRUE(loaded<DeletionRequest>(*page->requests()).empty());

    page->setFilter(DeletionRequest::Approved);
    const auto approved = loaded<DeletionRequest>(*page->requests());
    ASSERT_EQ(approved.size(), 1);
    // The request outlives the account, but its address has been replaced.
    EXPECT_TRUE(approved[0].email.startsWith("deleted_"));
    EXPECT_NE(approved[0].processedTime, "");
    page->setFilter(-1);
    // Without a filter the two requests decided here appear with a third that was neither pending
    // before nor approved.
    EXPECT_EQ(loaded<DeletionRequest>(*page->requests()).size(), 3);
}
