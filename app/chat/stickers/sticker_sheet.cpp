/*
 * Gives the view the built-in animations as maps, and opens the store page, whose picked sticker
 * goes into the person's collection.
 */
#include "app/chat/stickers/sticker_sheet.h"

#include "app/chat/stickers/built_in_animations.h"
#include "app/chat/stickers/my_stickers_store.h"

QVariantList StickerSheet::animations() {
    QVariantList all;
    for (const BuiltInAnimation& animation : builtInAnimations())
        all.append(QVariantMap{{"name", animation.name},
                               {"asset", animation.asset},
                               {"url", builtInAnimationUrl(animation.asset)}});
    return all;
}

Task<> StickerSheet::openStickerStore() {
    // After the wait the code uses only this reference and the answer, no member of the sheet.
    auto& myStickers = app<MyStickersStore>();
    const QVariant answer = co_await app<Navigator>().open(QStringLiteral("StickerStorePage"));
    if (answer.canConvert<StickerRecord>())
        myStickers.addToMyStickers(answer.value<StickerRecord>());
}
