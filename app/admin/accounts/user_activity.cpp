#include "app/admin/accounts/user_activity.h"

#include "app/admin/console/admin_request.h"

namespace {

/// As the service wrote it: "2024-03-05 10:20".
QString minuteOf(const Json& record) { return textAt(record, "created_at").left(16).replace('T', ' '); }

} // namespace

UserActivity readCreatedRoom(const Json& record) {
    UserActivity room;
    room.title = textAt(record, "name");
    room.details = QStringLiteral("房间码: ") + textAt(record, "room_code");
    if (const QString time = minuteOf(record); !time.isEmpty())
        room.details += QStringLiteral("\n创建时间: ") + time;
    room.figures = QStringLiteral("%1/%2人\n%3条消息")
                       .arg(intAt(record, "current_members"))
                       .arg(intAt(record, "member_count"))
                       .arg(intAt(record, "message_count"));
    return room;
}

UserActivity readSentMessage(const Json& record) {
    UserActivity message;
    message.title = textAt(record, "message");
    message.details = QStringLiteral("房间: %1 (%2)")
                          .arg(textAt(record, "room_name", QStringLiteral("未知")),
                               textAt(record, "room_code", QStringLiteral("N/A")));
    message.figures = minuteOf(record);
    message.isSystem = flagAt(record, "is_system");
    return message;
}

Task<UserActivityTab::Entries::Page> UserActivityTab::load() {
    const AdminRequest request{.path = source_.path.arg(qint64(userId_)), .refusedText = source_.refusedText};
    const Json reply = co_await sendAdminRequest(context(), request);
    Entries::Page page{.isLast = true};
    for (const Json& record : requiredList(reply, "data")) {
        UserActivity entry = source_.read(record);
        // Two may read the same, and both happened.
        entry.key = QString::number(page.items.size());
        page.items.push_back(std::move(entry));
    }
    co_return page;
}

AdminUserRoomsPage::AdminUserRoomsPage()
    : UserActivityTab({.path = QStringLiteral("/admin/users/%1/rooms?page=1&page_size=10"),
                       .refusedText = QStringLiteral("加载房间失败: "),
                       .read = &readCreatedRoom}) {}

AdminUserMessagesPage::AdminUserMessagesPage()
    : UserActivityTab({.path = QStringLiteral("/admin/users/%1/messages?page=1&page_size=100"),
                       .refusedText = QStringLiteral("加载消息失败: "),
                       .read = &readSentMessage}) {}
