#include "app/room/reports/room_report.h"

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
    report.reporterName = textAt(record, "reporter_username", QStringLiteral("未知"));
    report.ownerName = textAt(record, "room_owner_username", QStringLiteral("未知"));
    const qint64 status = intAt(record, "status", -1);
    report.canBeProcessed = status == RoomReport::Pending;
    report.state = status == RoomReport::Processed || status == RoomReport::Ignored
                       ? RoomReport::State(status)
                       : RoomReport::Pending;
    return report;
}
