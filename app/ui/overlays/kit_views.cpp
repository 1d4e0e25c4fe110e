/*
 * Registers each view with the navigator under the name it is opened by, joining a common resource
 * prefix with the relative path in the table.
 */
#include "app/ui/overlays/kit_views.h"

#include "app/core/navigator.h"

void addKitViews(Navigator& navigator) {
    struct View {
        const char* name;
        const char* file;
        // Rows that give no kind become dialogs; of those below, the image viewer alone is a page.
        Route::Kind kind = Route::Dialog;
    };
    const View views[] = {
        {"ConfirmDialog", "overlays/ConfirmDialog.qml"},
        {"InputDialog", "overlays/InputDialog.qml"},
        {"OperationDialog", "overlays/OperationDialogView.qml"},
        {"TimePickerDialog", "pickers/TimePickerDialog.qml"},
        {"DatePickerDialog", "pickers/DatePickerDialog.qml"},
        {"DateRangePickerDialog", "pickers/DateRangePickerDialog.qml"},
        {"FullScreenImageViewer", "media/FullScreenImageViewer.qml", Route::Page},
    };
    for (const View& view : views)
        navigator.add(view.name, QUrl(QStringLiteral("qrc:/qt/qml/Kivora/Ui/") + view.file), view.kind);
}
