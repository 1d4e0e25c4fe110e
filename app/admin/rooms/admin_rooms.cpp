#include "app/admin/rooms/admin_rooms.h"

#include "app/core/navigator.h"

void addAdminRooms(AppContext& context) {
    const PagesOf rooms(context.get<Navigator>(), "Kivora/AdminRooms");
    rooms.add("AdminRoomsPage", "AdminRoomsPageView");
    rooms.add("ActiveRoomsAdminPage", "ActiveRoomsAdminPageView");
    rooms.add("AdminRoomEditDialog", "AdminRoomEditDialogView", Route::Sheet);
    rooms.add("AdminRoomMessagesSheet", "AdminRoomMessagesSheetView", Route::Sheet);
}
