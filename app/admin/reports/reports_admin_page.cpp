/*
 * Lists the reports about rooms by state and opens the sheet in which one is processed. The sheet
 * sends the decision itself; here the list is only loaded again once it was accepted.
 */
#include "app/admin/reports/reports_admin_page.h"

#include "app/admin/console/admin_dialogs.h"
#include "app/admin/console/admin_request.h"

void ReportsAdminPage::setFilter(int filter) {
    if (filter == filter_)
        return;
    // load reads the filter, so it is set before the reset.
    filter_ = filter;
    emit filterChanged();
    reports_.reset();
}

Task<PagedList<RoomReport>::Page> ReportsAdminPage::load() {
    AdminRequest request{.path = QStringLiteral("/api/admin/reports")};
    // State 0 is a filter too; only -1 leaves the query out.
    if (filter_ >= 0)
        request.path += QStringLiteral("?status=%1").arg(filter_);
    const Json reply = co_await sendAdminRequest(context(), std::move(request));
    PagedList<RoomReport>::Page page{.isLast = true};
    for (const Json& record : requiredList(reply))
        page.items.push_back(readRoomReport(record));
    co_return page;
}

Task<> ReportsAdminPage::openProcessDialog(RoomReport report) {
    const QVariantMap arguments{{"report", QVariant::fromValue(report)}};
    const bool isProcessed =
        co_await openAdminEditor(context(), "ProcessReportSheet", arguments, QStringLiteral("处理成功"));
    if (isProcessed)
        reports_.refresh();
}
