#pragma once

class AppContext;

/// The person's own stickers and the pages around them: "StickerSheet", "StickerStorePage",
/// "StickerAlbumPage" and, for administrators, "GifStickerAdminPage".
void addStickers(AppContext& context);
