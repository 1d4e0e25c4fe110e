/*
 * Gives ScreensOfFeature the shots of reports, reported users and deletion requests, with the
 * sheets that act on them.
 */
#include "tests/shots/shots.h"

#include "app/room/reports/room_report.h"

namespace {

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    // Made by the client's own reader from the service's keys, then passed as a variant, so the
    // sheet has a report to show without one being picked from the list.
    const RoomReport report =
        readRoomReport({{"id", 1}, {"room_code", "520520"}, {"status", 0}, {"reason", "有人刷屏打广告"}});
    return {{.name = "admin-room-reports", .page = "ReportsAdminPage"},
            {.name = "admin-process-report",
             .page = "ProcessReportSheet",
             .arguments = {{"report", QVariant::fromValue(report)}}},
            {.name = "admin-reported-users", .page = "ReportedUsersAdminPage"},
            {.name = "admin-ban-user",
             .page = "BanUserSheet",
             .arguments = {{"userId", 2}, {"username", "xiaoyu"}}},
            {.name = "admin-deletion-requests", .page = "DeletionRequestsAdminPage"},
            {.name = "admin-refused", .page = "ReportedUsersAdminPage", .user = "moon"}};
});

} // namespace
