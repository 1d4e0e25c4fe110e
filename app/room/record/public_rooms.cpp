/*
 * Reads from the config whether public rooms are offered, and has the person confirm before a room
 * becomes one.
 */
#include "app/room/record/public_rooms.h"

#include "app/core/app_config_provider.h"
#include "app/core/notices.h"

bool isPublicRoomsEnabled(const AppConfigProvider& config) {
    // The Android path is asked first, so its boolean wins; a value of another type is passed
    // over.
    for (const char* path : {"features.android.public_rooms", "features.public_rooms"})
        if (const Json& value = config.valueAtPath(QLatin1String(path)); value.is_boolean())
            return value.get<bool>();
    // Without a boolean at either path, public rooms are on.
    return true;
}

Task<bool> confirmPublicRoom(Notices& notices) {
    Notices::Question question{
        .title = QStringLiteral("切换为公开房间"),
        .message = QStringLiteral(
            "公开房间对所有用户可见，请确保视频内容健康，不包含黄色等违规内容，否则账号可能会被"
            "封禁。\n\n确认要将当前房间设置为公开吗？"),
        .confirmLabel = QStringLiteral("确认公开")};
    co_return co_await notices.confirm(std::move(question));
}
