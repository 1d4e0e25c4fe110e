#include "app/room/record/room_record.h"

#include "app/room/record/room_api.h"

void addRoomRecord(AppContext& context) {
    context.add<RoomApi>(context.get<ApiClient>(), context.get<AuthSession>(), context.get<LocaleNotifier>());
}
