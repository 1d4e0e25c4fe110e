#include "app/admin/rooms/admin_room.h"

#include "app/admin/console/admin_request.h"
#include "platform/text/date_text.h"
#include "platform/text/url_text.h"

namespace {

/// Ids and codes come as texts or numbers.
QString anyText(const Json& record, const char* key) {
    const Json& value = valueAt(record, key);
    return value.is_null() ? QString() : value.is_string() ? value.get<QString>() : jsonText(value);
}

AdminRoom::Privacy privacyOf(const Json& record) {
    const Json& value = valueAt(record, "is_private");
    if (value == Json(true) || value == Json(1))
        return AdminRoom::Private;
    return value == Json(false) || value == Json(0) ? AdminRoom::Public : AdminRoom::Unknown;
}

} // namespace

QString AdminRoom::details() const {
    QStringList parts{code, owner, writtenMinute(createdAt).section(' ', 0, 0)};
    parts.removeAll(QString());
    return parts.join(QStringLiteral(" · "));
}

AdminRoom readAdminRoom(const Json& record) {
    AdminRoom room;
    room.id = anyText(record, "id");
    room.name = textAt(record, "name");
    room.code = anyText(record, "room_code");
    room.owner = anyText(record, "owner_username");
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
