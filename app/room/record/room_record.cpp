#include "app/room/record/room_record.h"

#include "app/core/home_tabs.h"
#include "app/room/record/room_api.h"

void addRoomRecord(AppContext& context) {
    const auto& api = context.add<RoomApi>(context.get<ApiClient>(), context.get<AuthSession>(),
                                           context.get<LocaleNotifier>());
    auto& tabs = context.get<HomeTabs>();
    QObject::connect(&api, &RoomApi::perhapsCreated, &tabs, &HomeTabs::bumpRoomListRefreshToken);
}
