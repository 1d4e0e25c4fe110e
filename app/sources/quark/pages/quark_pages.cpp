#include "quark_pages.h"

#include "app/core/navigator.h"

void addQuarkPages(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/QuarkPages");
    for (const char* name : {"QuarkLoginPage", "/quark_login"})
        pages.add(name, "QuarkLoginPageView");
    pages.add("QuarkVideoPage", "QuarkVideoPageView");
    pages.add("QuarkSubtitlePicker", "QuarkSubtitlePickerView", Route::Dialog);
}
