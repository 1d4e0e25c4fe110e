#pragma once

#include <QByteArray>

#include <optional>

/// AES-256-GCM with a random nonce in front. The label is bound to the text, so that a sealed text only
/// opens under the name it was stored under.
QByteArray sealText(const QByteArray& key, const QByteArray& label, const QByteArray& text);
std::optional<QByteArray> openSealedText(const QByteArray& key, const QByteArray& label,
                                         const QByteArray& sealed);
