#include "app/admin/announcements/room_broadcast_sheet.h"

#include "app/admin/announcements/announcement_requests.h"
#include "app/core/notices.h"

Task<> RoomBroadcastSheet::broadcast(QString text) {
    if (isSending() || text.isEmpty())
        co_return;
    const AdminRequest request{.path = "/admin/rooms/broadcast",
                               .method = "POST",
                               .body = Json{{"text", text}},
                               .statusText = failedStatus,
                               .makesAnother = true};
    try {
        const Json reply = co_await send(request);
        const Json& rooms = valueAt(requiredObject(reply), "rooms");
        emit broadcasted(rooms.is_null()
                             ? QStringLiteral("广播已发送")
                             : QStringLiteral("广播已发送，覆盖 %1 个活跃房间").arg(jsonText(rooms)));
    } catch (const Failure& failure) {
        app<Notices>().showSnackBar(QStringLiteral("广播失败: ") + failure.message());
    }
}
