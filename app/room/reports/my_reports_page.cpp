#include "app/room/reports/my_reports_page.h"

#include "app/core/auth_session.h"
#include "app/core/navigator.h"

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
