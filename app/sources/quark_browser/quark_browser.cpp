/*
 * Registers the screens for browsing the drive with the Navigator, each under a page name together
 * with its view. Callers open and show them by the first name, so renaming one here means changing
 * those calls too. Dialogs and sheets say so with a Route; the others take the default.
 */
#include "app/sources/quark_browser/quark_browser.h"

#include "app/core/navigator.h"

void addQuarkBrowser(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/QuarkBrowser");
    pages.add("QuarkEntryPage", "QuarkEntryPageView");
    pages.add("QuarkDrivePage", "QuarkDrivePageView");
    pages.add("QuarkDriveSearchPage", "QuarkDriveSearchPageView");
    pages.add("QuarkVideoLibraryPage", "QuarkVideoLibraryPageView");
    pages.add("QuarkSharePage", "QuarkSharePageView");
    pages.add("QuarkImageViewer", "QuarkImageViewerView");
    pages.add("QuarkSubtitleLinkDialog", "QuarkSubtitleLinkDialogView", Route::Dialog);
    pages.add("QuarkFolderActionsSheet", "QuarkFolderActionsSheetView", Route::Sheet);
    pages.add("QuarkVideoActionsSheet", "QuarkVideoActionsSheetView", Route::Sheet);
    pages.add("QuarkAccountSheet", "QuarkAccountSheetView", Route::Sheet);
    pages.add("AppendToRoomSheet", "AppendToRoomSheetView", Route::Sheet);
    // A row of the form for a new room.
    pages.add("QuarkRoomQuality", "QuarkRoomQuality");
}
