/*
 * Registers shots of the sticker sheet, the sticker store, the reaction pages and the audio output
 * sheet. Only the sticker sheet needs its data prepared in a store.
 */
#include "tests/shots/shots.h"

#include "app/chat/stickers/my_stickers_store.h"
#include "app/core/api_client.h"
#include "app/core/notices.h"

namespace {

void ownStickers(AppContext& context) {
    // Taken from the API client, so the pictures follow its server: the first URL is the base URL
    // plus /storage/picture/cat-happy.gif.
    const QString pictures = context.get<ApiClient>().baseUrl() + "/storage/picture/";
    for (const char* name : {"cat-happy", "bear-love", "rabbit-sleepy", "panda-surprised", "chick-angry"})
        context.get<MyStickersStore>().addStickerUrlToMine(pictures + name + ".gif", {});
    // A notice still showing after the additions would get into the picture.
    context.get<Notices>().dismiss();
}

// The current value is the id of an option, here the second; the empty id belongs to following the
// system.
const QVariantMap loudspeakers{
    {"options", QVariantList{QVariantMap{{"id", ""}, {"label", "跟随系统"}},
                             QVariantMap{{"id", "1"}, {"label", "内置扬声器"}},
                             QVariantMap{{"id", "2"}, {"label", "客厅的蓝牙耳机"}}}},
    {"current", "1"}};

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "stickers", .page = "StickerSheet", .prepare = ownStickers},
        {.name = "sticker-store", .page = "StickerStorePage"},
        {.name = "reactions", .page = "ReactionEmojiEditorPage"},
        {.name = "reaction-add", .page = "ReactionEmojiDialog"},
        {.name = "voice-output", .page = "AudioOutputSheet", .arguments = loudspeakers},
    };
});

} // namespace
