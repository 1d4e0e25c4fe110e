/*
 * Ties the shell's page names to their QML files, with the maintenance notice as a dialog and the
 * announcement as a sheet.
 */
#include "app/shell/shell_pages.h"

#include "app/core/navigator.h"

void addShellPages(Navigator& navigator) {
    // Completes a bare file name: "MeTabView.qml" becomes
    // "qrc:/qt/qml/Kivora/Shell/MeTabView.qml".
    const auto view = [](const char* file) {
        return QUrl(QStringLiteral("qrc:/qt/qml/Kivora/Shell/") + QLatin1String(file));
    };
    navigator.add("/home", view("HomeShellPageView.qml"));
    navigator.add("ToolsCenterPage", view("ToolsCenterPageView.qml"));
    navigator.add("MeTab", view("MeTabView.qml"));
    navigator.add("MaintenanceDialog", view("MaintenanceDialogView.qml"), Route::Dialog);
    navigator.add("AnnouncementSheet", view("AnnouncementSheetView.qml"), Route::Sheet);
}
