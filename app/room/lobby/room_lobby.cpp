#include "app/room/lobby/room_lobby.h"

#include "app/core/deep_link_router.h"
#include "app/core/navigator.h"
#include "app/room/lobby/room_api.h"
#include "app/room/lobby/room_door.h"
#include "app/room/lobby/room_entry.h"

void addRoomLobby(AppContext& context) {
    context.add<RoomApi>(context.get<ApiClient>(), context.get<AuthSession>(), context.get<LocaleNotifier>());
    context.add<RoomDoor>(context);
    context.get<DeepLinkRouter>().add(QStringLiteral("room"),
                                      [&context](const QString& code) { joinRoomByCode(context, code); });

    const PagesOf lobby(context.get<Navigator>(), "Kivora/RoomLobby");
    lobby.add("RoomLobbyPage", "RoomLobbyPageView");
    lobby.add("MyRoomsPage", "MyRoomsPageView");
    lobby.add("ScreeningsPage", "ScreeningsPageView");
    lobby.add("ActiveRoomsAdminPage", "ActiveRoomsAdminPageView");
}
