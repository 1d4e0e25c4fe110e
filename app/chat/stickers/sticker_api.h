#pragma once

#include "app/chat/stickers/sticker_records.h"

/// The language of the outside sticker services: addresses and answers.
namespace StickerApi {

/// Random stickers without a keyword, albums with one.
QString fetchRandomStickers(const QString& base, const QString& keyword, int page);

/// These fail with a Failure for an answer of another shape; an element that cannot be used is passed over.
std::vector<StickerRecord> parseStickers(const QByteArray& body);
std::vector<StickerAlbum> parseAlbums(const QByteArray& body);
std::vector<StickerRecord> parseStickerAlbum(const QByteArray& body, const StickerAlbum& album);

/// A usable http(s) address, also from one that begins with "//"; else empty.
QString normaliseUrl(const QString& value);

} // namespace StickerApi
