#include "app/admin/accounts/admin_user.h"

#include "app/admin/console/admin_request.h"

AdminUser readAdminUser(const Json& record) {
    AdminUser user;
    user.userId = intAt(record, "id");
    user.username = textAt(record, "username");
    user.email = textAt(record, "email");
    user.avatarUrl = textAt(record, "avatar_url");
    user.title = textAt(record, "title");
    user.registeredOn = textAt(record, "created_at", QStringLiteral("未知")).left(10);
    user.isActive = flagAt(record, "is_active");
    user.isAdmin = flagAt(record, "is_admin");
    user.roomCount = intAt(record, "room_count");
    user.messageCount = intAt(record, "message_count");
    return user;
}
