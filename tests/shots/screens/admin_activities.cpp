/*
 * Gives ScreensOfFeature the shots of the activity pages: the list, the editor for a new and for
 * an existing activity, and the dialog with its JSON.
 */
#include "tests/shots/shots.h"

#include "app/admin/activities/dynamic_ui_document.h"

namespace {

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    // A complete activity for the editor. The shot for a new one passes takenKeys alone, so the
    // two differ just in what they are given.
    const QVariantMap known{{"configKey", "friday-night"},
                            {"configName", "周五电影夜"},
                            {"description", "每周五晚上的活动页"},
                            {"document", newDynamicUiDocument()},
                            {"takenKeys", QStringList{}}};
    return {
        {.name = "admin-activities", .page = "DynamicUiAdminPage"},
        {.name = "admin-activities-refused", .page = "DynamicUiAdminPage", .user = "xiaoyu"},
        {.name = "admin-activity-new",
         .page = "DynamicUiEditorSheet",
         .arguments = {{"takenKeys", QStringList{}}}},
        {.name = "admin-activity-edit", .page = "DynamicUiEditorSheet", .arguments = known},
        {.name = "admin-activity-json",
         .page = "DynamicUiJsonDialog",
         .arguments = {{"configName", "周五电影夜"}, {"document", newDynamicUiDocument()}}},
    };
});

} // namespace
