/*
 * Creates a room, shows its code and enters it if the person wants to. A starter entry becomes a
 * NewRoom, createRoomAndEnter() sends it, and showRoomCreatedDialog() takes the answer from there.
 */
#include "app/room/making/room_creation.h"

#include "app/core/app_config_provider.h"
#include "app/core/home_tabs.h"
#include "app/core/notices.h"
#include "app/room/making/room_entry.h"
#include "app/room/record/room_api.h"
#include "app/room/record/room_readers.h"

Json NewRoom::body() const {
    // A missing cover goes out as null, not as an empty string.
    return {{"name", name},
            {"video_url", videoUrl},
            {"max_members", maxMembers},
            {"is_private", isPrivate},
            {"video_avatar", cover.isEmpty() ? Json() : Json(cover)}};
}

HttpHeaders clientPlatformHeaders() { return {{"X-Client-Platform", "android"}}; }

Task<Json> createRoomAndEnter(AppContext& context, NewRoom room, RoomCreatedTexts texts) {
    Json created;
    try {
        Task<Json> creating = context.get<RoomApi>().createRoom(room.body(), clientPlatformHeaders());
        created =
            co_await runWithProgressDialog(context, QStringLiteral("正在开房间..."), std::move(creating));
    } catch (const Failure& failure) {
        context.get<Notices>().showErrorToast(failure.message());
        // A null result tells the caller that no room was made. Otherwise the room is returned
        // even if the person did not enter it.
        co_return Json();
    }
    // Comes before the dialog, so the room list is told of the new room whatever is answered
    // there.
    context.get<HomeTabs>().bumpRoomListRefreshToken();
    co_await showRoomCreatedDialog(context, created, texts);
    co_return created;
}

Task<> createRoomFromStarterEntry(AppContext& context, QVariantMap entry, RoomCreatedTexts texts) {
    // Only a missing or null name gets the default; an empty string stays empty.
    NewRoom room{.name = entry["name"].isNull() ? QStringLiteral("一起看") : entry["name"].toString(),
                 .videoUrl = entry["url"].toString(),
                 .cover = entry["cover"].toString()};
    // An entry without an address is passed over silently.
    if (!room.videoUrl.isEmpty())
        co_await createRoomAndEnter(context, std::move(room), texts);
}

Task<> showRoomCreatedDialog(AppContext& context, Json room, RoomCreatedTexts texts) {
    const QVariantMap arguments{{"title", texts.title},
                                {"message", texts.message},
                                {"isClassic", texts.isClassic},
                                {"hasMoreActions", texts.hasMoreActions},
                                {"roomCode", roomCodeOf(room)}};
    const QVariant answer = co_await context.get<Navigator>().open("RoomCreatedDialog", arguments);
    // A dialog closed without an answer gives an invalid value, which reads as false, so nobody is
    // taken into the room.
    if (answer.toBool())
        co_await enterRoom(context, room);
}

QVariantList starterEntries(const AppContext& context) {
    QVariantList entries;
    const Json& list = context.get<AppConfigProvider>().valueAtPath("starter_playlist");
    // A setting that is absent or of another type gives an empty list, and entries that are not
    // objects are skipped, so each result can be read as a map.
    if (list.is_array())
        for (const Json& entry : list)
            if (entry.is_object())
                entries.append(jsonToVariant(entry));
    return entries;
}
