#pragma once

#include "platform/text/json.h"

#include <QQmlEngine>

#include <optional>
#include <vector>

/// One picture that can be sent into a chat. Its address is what it is known by.
struct StickerRecord {
    Q_GADGET
    QML_VALUE_TYPE(stickerRecord)
    Q_PROPERTY(QString id MEMBER id CONSTANT)
    Q_PROPERTY(QString name MEMBER name CONSTANT)
    Q_PROPERTY(QString url MEMBER url CONSTANT)

public:
    QString id;
    QString name;
    QString url;

    bool operator==(const StickerRecord&) const = default;
};

/// A set of stickers that a search has found.
struct StickerAlbum {
    Q_GADGET
    QML_VALUE_TYPE(stickerAlbum)
    Q_PROPERTY(QString name MEMBER name CONSTANT)
    Q_PROPERTY(QString coverUrl MEMBER coverUrl CONSTANT)
    Q_PROPERTY(QString url MEMBER url CONSTANT)

public:
    QString id;
    QString name;
    QString coverUrl;
    /// Where its stickers are listed.
    QString url;

    bool operator==(const StickerAlbum&) const = default;
};

/// {"id", "name", "url"} as it is stored and sent; none without an address that can be shown. A missing id
/// is the address.
std::optional<StickerRecord> readSticker(const Json& record);
Json stickerJson(const StickerRecord& sticker);
/// The readable ones of a list, each address once.
std::vector<StickerRecord> readStickers(const Json& list);
