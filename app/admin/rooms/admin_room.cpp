#include "app/admin/rooms/admin_room.h"

#include "app/admin/console/admin_request.h"
#include "platform/text/date_text.h"
#include "platform/text/text_form.h"
#include "platform/text/url_text.h"

namespace {

AdminRoom::Privacy privacyOf(const Json& record) {
    if (flagAt(record, "is_private"))
        return AdminRoom::Private;
    const Json& isPrivate = valueAt(record, "is_private");
    return isPrivate == Json(false) || isPrivate == Json(0) ? AdminRoom::Public : AdminRoom::Unknown;
}

} // namespace

QString AdminRoom::details() const {
    QStringList parts{code, owner, writtenMinute(createdAt).section(' ', 0, 0)};
    parts.removeAll(QString());
    return parts.join(QStringLiteral(" · "));
}

AdminRoom readAdminRoom(const Json& record) {
    AdminRoom room;
    room.id = textForm(valueAt(record, "id"));
    room.name = textAt(record, "name");
    room.code = textForm(valueAt(record, "room_code"));
    room.owner = textForm(valueAt(record, "owner_username"));
    room.createdAt = textAt(record, "created_at");
    room.videoUrl = textAt(record, "video_url");
    room.memberCount = intAt(record, "current_members");
    room.memberLimit = intAt(record, "max_members");
    room.privacy = privacyOf(record);
    return room;
}

Task<std::vector<AdminRoom>> fetchAdminRooms(AppContext& context, std::optional<QString> text) {
    const QString search = QStringLiteral("search?query=") + queryComponent(text.value_or(QString()));
    AdminRequest request{.path = QStringLiteral("/admin/rooms/") + (text ? search : QString())};
    const Json reply = co_await sendAdminRequest(context, std::move(request));
    std::vector<AdminRoom> rooms;
    for (const Json& record : requiredList(reply))
        rooms.push_back(readAdminRoom(record));
    co_return rooms;
}
