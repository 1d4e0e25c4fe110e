#pragma once

#include "app/core/screen.h"

/// Where a person picks what to send into a chat: the built-in animations and the own stickers. Owned by its
/// view, which closes with {"asset", "name"} of an animation or {"url", "name"} of a sticker.
class StickerSheet : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Maps with "name", "asset" and "url", which says where this client keeps it.
    Q_PROPERTY(QVariantList animations READ animations CONSTANT)

public:
    static QVariantList animations();
    Q_INVOKABLE void openStore() { openStickerStore(); }
    /// What is picked there joins the own stickers.
    Task<> openStickerStore();
};
