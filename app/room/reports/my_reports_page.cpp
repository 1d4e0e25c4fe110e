#include "app/room/reports/my_reports_page.h"

#include "app/core/auth_session.h"
#include "app/core/navigator.h"
#include "app/room/record/room_readers.h"
#include "platform/text/date_text.h"

RoomReport readRoomReport(const Json& record) {
    RoomReport report;
    report.id = roomText(record, "id");
    report.roomCode = roomCodeOf(record);
    report.reason = roomText(record, "reason");
    report.createdAt = preciseLocalTime(textAt(record, "created_at"));
    report.processedAt = preciseLocalTime(textAt(record, "processed_at"));
    report.adminNote = roomText(record, "admin_note").trimmed();
    const qint64 status = intAt(record, "status");
    report.state = status == RoomReport::Processed || status == RoomReport::Ignored
                       ? RoomReport::State(status)
                       : RoomReport::Pending;
    return report;
}

Task<PagedList<RoomReport>::Page> MyReportsPage::load() {
    const HttpReply reply = co_await app<AuthSession>().sendAuthorized("/api/reports/my");
    const auto records = reply.json();
    if (reply.status != 200 || !records || !records->is_array())
        throw Failure(extractErrorDetail(reply, QStringLiteral("加载失败")));
    PagedList<RoomReport>::Page page{.isLast = true};
    for (const Json& record : *records)
        page.items.push_back(readRoomReport(record));
    co_return page;
}

Task<> MyReportsPage::reportRoom() {
    const QVariant isSent = co_await app<Navigator>().open("ReportRoomDialog");
    if (isSent.toBool())
        reports_.refresh();
}
