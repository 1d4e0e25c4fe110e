/*
 * Declares the one call that adds the sticker store's pages to an app.
 */
#pragma once

class AppContext;

/// "GifStickerAdminPage".
void addAdminStickers(AppContext& context);
