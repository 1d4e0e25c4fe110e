/*
 * Registers the sticker store's list as a page and its editor as a sheet, under the names that
 * Navigator opens them by.
 */
#include "app/admin/stickers/admin_stickers.h"

#include "app/core/navigator.h"

void addAdminStickers(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/AdminStickers");
    pages.add("GifStickerAdminPage", "GifStickerAdminPageView");
    pages.add("GifStickerEditDialog", "GifStickerEditDialogView", Route::Sheet);
}
