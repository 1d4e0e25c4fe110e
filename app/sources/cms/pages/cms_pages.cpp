#include "app/sources/cms/pages/cms_pages.h"

#include "app/core/navigator.h"

void addCmsPages(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/CmsPages");
    pages.add("CmsSourcePage", "CmsSourcePageView");
    pages.add("CmsSourcePickerSheet", "CmsSourcePickerSheet", Route::Sheet);
    pages.add("MultiSourceSearchPage", "MultiSourceSearchPageView");
    pages.add("SearchEngineDialog", "SearchEngineDialogView", Route::Dialog);
    pages.add("ProxySettingsDialog", "ProxySettingsDialogView", Route::Dialog);
    pages.add("SubscriptionSourcesPage", "SubscriptionSourcesPageView");
    pages.add("SourceEditorSheet", "SourceEditorSheetView", Route::Sheet);
    pages.add("PasteImportSheet", "PasteImportSheetView", Route::Sheet);
    pages.add("ExportSourcesSheet", "ExportSourcesSheet", Route::Sheet);
    pages.add("SubscriptionHelpSheet", "SubscriptionHelpSheet", Route::Sheet);
}
