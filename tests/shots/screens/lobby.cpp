/*
 * Registers shots of the room lists, the screenings, and the panels for sharing, members and
 * reports. Each shot is described by its page and arguments alone.
 */
#include "tests/shots/shots.h"

namespace {

// MyRoomsPage serves both room lists: isPublic and the title differ, and each starts from an empty
// list of rooms. ReportRoomDialog is shown once for a given room and once without arguments, when
// no room is known beforehand.
const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "my-rooms",
         .page = "MyRoomsPage",
         .arguments = {{"title", "我的房间"}, {"rooms", QVariantList()}, {"isPublic", false}}},
        {.name = "public-rooms",
         .page = "MyRoomsPage",
         .arguments = {{"title", "大家在看"}, {"rooms", QVariantList()}, {"isPublic", true}}},
        {.name = "screenings", .page = "ScreeningsPage"},
        {.name = "share-room",
         .page = "RoomSharePanel",
         .arguments = {{"room", QVariantMap{{"room_code", "482913"},
                                            {"name", "周五电影夜：湖上的夜晚"},
                                            {"owner_username", "demo"}}}}},
        {.name = "room-members",
         .page = "RoomMembersPanel",
         .arguments = {{"roomCode", "520520"}, {"roomName", "周末放映室"}}},
        {.name = "room-report",
         .page = "ReportRoomDialog",
         .arguments = {{"roomCode", "520520"}, {"roomName", "周末放映室"}}},
        {.name = "my-reports", .page = "MyReportsPage"},
        {.name = "report-any-room", .page = "ReportRoomDialog"},
    };
});

} // namespace
