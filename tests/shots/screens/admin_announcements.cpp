/*
 * Gives ScreensOfFeature the shots of announcements and of the broadcast to rooms.
 */
#include "tests/shots/shots.h"

#include "app/admin/announcements/announcement_record.h"

namespace {

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    AnnouncementRecord film;
    film.id = "5";
    film.title = "周五电影夜：湖上的夜晚";
    film.content = "## 晚上八点开场\n\n带上好朋友，房间码 `520520`。";
    film.isInHome = true;
    // Wraps a record as the dialog's argument; fromValue() is needed because the map holds
    // variants. With {} the editor gets a record with default values, with film a filled one.
    const auto editor = [](const AnnouncementRecord& announcement) {
        return QVariantMap{{"announcement", QVariant::fromValue(announcement)}};
    };
    return {
        {.name = "admin-announcements", .page = "AnnouncementsAdminPage"},
        {.name = "admin-announcement-new", .page = "AnnouncementEditorDialog", .arguments = editor({})},
        {.name = "admin-announcement-edit", .page = "AnnouncementEditorDialog", .arguments = editor(film)},
        {.name = "admin-broadcast", .page = "RoomBroadcastSheet"},
    };
});

} // namespace
