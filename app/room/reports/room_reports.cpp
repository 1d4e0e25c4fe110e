#include "app/room/reports/room_reports.h"

#include "app/core/navigator.h"

void addRoomReports(AppContext& context) {
    const PagesOf reports(context.get<Navigator>(), "Kivora/RoomReports");
    reports.add("MyReportsPage", "MyReportsPageView");
    reports.add("ReportRoomDialog", "ReportRoomDialogView", Route::Dialog);
}
