#include "app/core/notices.h"
#include "app/room/reports/my_reports_page.h"
#include "app/room/reports/report_room_dialog.h"
#include "app/room/reports/room_reports.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

TEST(RoomReports, AreReadAsTheServiceSendsThem) {
    const RoomReport report = readRoomReport({{"id", 7},
                                              {"room_code", 123},
                                              {"status", 2},
                                              {"created_at", "2026-03-01T10:00:00"},
                                              {"admin_note", " "}});
    EXPECT_EQ(report.roomCode, "123");
    EXPECT_EQ(report.state, RoomReport::Ignored);
    EXPECT_EQ(report.createdAt, "2026-03-01 10:00:00.000");
    EXPECT_EQ(report.processedAt + report.adminNote, "");
    EXPECT_EQ(readRoomReport({{"status", 9}}).state, RoomReport::Pending);
}

TEST(RoomReports, OneThatIsSentIsListed) {
    TestService service({"--demo"});
    TestClient client{service.origin(), {addRoomReports}};
    waitFor(client.session.login("demo", "kivora-demo"));
    const auto page = client.create<MyReportsPage>("Kivora.RoomReports");
    page->reports()->loadMore();
    ASSERT_TRUE(waitUntil([&] { return page->reports()->count() > 0; }));
    const int before = page->reports()->count();

    const auto dialog = client.create<ReportRoomDialog>("Kivora.RoomReports");
    const auto said = [&] {
        const QString text = client.notices.text();
        client.notices.dismiss();
        return text;
    };
    const auto answerTo = [&](const char* code, const char* reason) {
        dialog->setProperty("roomCode", code);
        dialog->setProperty("reason", reason);
        dialog->submit();
        EXPECT_TRUE(waitUntil([&] { return !dialog->isSending() && client.notices.isShown(); }));
        return said();
    };
    EXPECT_EQ(answerTo("  ", "广告"), "请输入房间号");
    EXPECT_EQ(answerTo("520520", " "), "请输入举报原因");
    EXPECT_EQ(answerTo("000000", "广告"), "举报失败: 房间不存在");
    EXPECT_EQ(answerTo(" 520520 ", "广告"), "举报成功，我们会尽快处理");
    page->reports()->refresh();
    EXPECT_TRUE(waitUntil([&] { return page->reports()->count() == before + 1; }));
}
