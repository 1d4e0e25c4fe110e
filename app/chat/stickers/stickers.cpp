/*
 * Puts the sticker collection into the app context and tells the navigator which view belongs to
 * which page name.
 */
#include "app/chat/stickers/stickers.h"

#include "app/chat/stickers/my_stickers_store.h"

void addStickers(AppContext& context) {
    context.add<MyStickersStore>(context.get<Preferences>(), context.get<Notices>());
    const PagesOf pages(context.get<Navigator>(), "Kivora/Stickers");
    pages.add("StickerSheet", "StickerSheetView", Route::Sheet);
    pages.add("StickerStorePage", "StickerStorePageView");
    pages.add("StickerAlbumPage", "StickerAlbumPageView");
}
