#include "quark_pages.h"

#include "app/core/navigator.h"
#include "app/library/library_openers.h"

namespace {

Task<> openQuarkLibraryItem(AppContext& context, LibraryItem item, Json) {
    const QVariantMap arguments{{"fid", item.videoUrl().remove(QStringLiteral("quark://personal/"))},
                                {"folderId", item.text("folderId")},
                                {"folderName", item.text("folderName")}};
    co_await context.get<Navigator>().open("QuarkVideoPage", arguments);
}

} // namespace

void addQuarkPages(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/QuarkPages");
    for (const char* name : {"QuarkLoginPage", "/quark_login"})
        pages.add(name, "QuarkLoginPageView");
    pages.add("QuarkVideoPage", "QuarkVideoPageView");
    pages.add("QuarkSubtitlePicker", "QuarkSubtitlePickerView", Route::Dialog);
    context.get<LibraryOpeners>().add(QStringLiteral("quark"), openQuarkLibraryItem);
}
