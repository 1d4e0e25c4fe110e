/*
 * Gives ScreensOfFeature the shots of the room pages. Most are opened by name and arguments; the
 * messages need a call on the live page, so readMessages() opens it and makes that call.
 */
#include "tests/shots/shots.h"

#include "app/admin/rooms/admin_rooms_page.h"
#include "app/core/navigator.h"
#include "tests/support/find_in.h"
#include "tests/support/wait_for.h"

#include <QGuiApplication>
#include <QQuickWindow>

namespace {

/// Only the page knows what is said in its rooms.
void readMessages(AppContext& context) {
    // Opened here because the shot names no page: whoever runs the shot opens one after prepare()
    // only if it is named, and that would cover the messages.
    context.get<Navigator>().show("AdminRoomsPage");
    // The page of the picture before is gone by then.
    runFor(600);
    const auto* window = qobject_cast<QQuickWindow*>(QGuiApplication::topLevelWindows().front());
    // Searches the window's items for the page just shown. The room gets just its id, the other
    // fields are left to readAdminRoom().
    findIn<AdminRoomsPage>(window->contentItem())->showMessages(readAdminRoom({{"id", 1}}));
}

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    const AdminRoom room = readAdminRoom({{"id", 1},
                                          {"name", "周末放映室"},
                                          {"video_url", "https://media.example.com/films/lake-long.mp4"},
                                          {"max_members", 10}});
    return {
        {.name = "active-rooms", .page = "ActiveRoomsAdminPage"},
        {.name = "admin-rooms", .page = "AdminRoomsPage"},
        {.name = "admin-rooms-refused", .page = "AdminRoomsPage", .user = "xiaoyu"},
        {.name = "admin-room-edit",
         .page = "AdminRoomEditDialog",
         .arguments = {{"room", QVariant::fromValue(room)}}},
        {.name = "admin-room-messages", .prepare = readMessages},
    };
});

} // namespace
