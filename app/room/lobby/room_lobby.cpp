/*
 * Wires the lobby into the app when it starts. A room that may have been made bumps the token of
 * HomeTabs, on which the lobby page reloads. Links and library records both end in joining by
 * code, and the lobby's pages are registered by name for Navigator.
 */
#include "app/room/lobby/room_lobby.h"

#include "app/core/deep_link_router.h"
#include "app/core/home_tabs.h"
#include "app/core/navigator.h"
#include "app/core/notices.h"
#include "app/library/video_sources.h"
#include "app/room/lobby/room_door.h"
#include "app/room/making/room_entry.h"
#include "app/room/record/room_api.h"

namespace {

/// Back into a room that somebody was in before.
Task<> openRoomLibraryItem(AppContext& context, LibraryItem item) {
    QString code = item.text("roomCode").trimmed();
    if (code.isEmpty())
        code = item.videoUrl().remove(QStringLiteral("room://")).trimmed();
    if (code.isEmpty())
        context.get<Notices>().showWarningToast(QStringLiteral("房间记录缺少房间码"));
    else
        co_await joinRoomByCode(context, code);
}

} // namespace

void addRoomLobby(AppContext& context) {
    auto& tabs = context.get<HomeTabs>();
    QObject::connect(&context.get<RoomApi>(), &RoomApi::perhapsCreated, &tabs,
                     &HomeTabs::bumpRoomListRefreshToken);
    context.add<RoomDoor>(context);
    // Shared by all calls of the handler, so that each link can replace the source whose token the
    // one before it was given.
    const auto newestLink = std::make_shared<CancelSource>();
    context.get<DeepLinkRouter>().add(QStringLiteral("room"), [&context, newestLink](const QString& code) {
        // Whoever follows another one meanwhile wants to go there instead.
        *newestLink = CancelSource();
        return followRoomLink(context, code, newestLink->token());
    });
    VideoSource rooms{
        .id = "room", .name = "房间", .icon = "meeting_room", .tone = "room", .scheme = "room://"};
    rooms.records.open = &openRoomLibraryItem;
    context.get<VideoSources>().add(std::move(rooms));

    const PagesOf lobby(context.get<Navigator>(), "Kivora/RoomLobby");
    lobby.add("RoomLobbyPage", "RoomLobbyPageView");
    lobby.add("MyRoomsPage", "MyRoomsPageView");
    lobby.add("ScreeningsPage", "ScreeningsPageView");
}
