/*
 * Converts stickers between JSON and records, one at a time or as a list without repeated
 * addresses.
 */
#include "app/chat/stickers/sticker_records.h"

#include "platform/text/url_text.h"

#include <QSet>

std::optional<StickerRecord> readSticker(const Json& record) {
    const QString url = textAt(record, "url");
    if (urlOrigin(url).isEmpty())
        return std::nullopt;
    // The record holds its id as text, so a number is written out as its JSON text.
    const Json& id = valueAt(record, "id");
    return StickerRecord{id.is_number() ? jsonText(id) : textAt(record, "id", url), textAt(record, "name"),
                         url};
}

Json stickerJson(const StickerRecord& sticker) {
    return {{"id", sticker.id}, {"name", sticker.name}, {"url", sticker.url}};
}

std::vector<StickerRecord> readStickers(const Json& list) {
    std::vector<StickerRecord> stickers;
    QSet<QString> taken;
    for (const Json& record : list) {
        const std::optional<StickerRecord> sticker = readSticker(record);
        // Of several records with one address the first stays, with its own id and name.
        if (!sticker || taken.contains(sticker->url))
            continue;
        taken.insert(sticker->url);
        stickers.push_back(*sticker);
    }
    return stickers;
}
