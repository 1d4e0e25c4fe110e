/*
 * Registers the sticker list page and the edit dialog; the dialog's StickerRecord travels inside a
 * QVariant, because the arguments are a variant map.
 */
#include "tests/shots/shots.h"

#include "app/chat/stickers/sticker_records.h"

namespace {

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    const StickerRecord cat{"1", "小猫开心", "https://stickers.kivora.example/cat.gif"};
    return {
        {.name = "sticker-admin", .page = "GifStickerAdminPage"},
        {.name = "sticker-edit",
         .page = "GifStickerEditDialog",
         .arguments = {{"sticker", QVariant::fromValue(cat)}}},
    };
});

} // namespace
