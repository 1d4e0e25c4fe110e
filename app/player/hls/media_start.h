#pragma once

#include <QByteArray>

#include <optional>

/// At which second the times of a piece of film begin, read from its first bytes. None where these do not
/// tell: they are encrypted, or something else.

/// Whether these bytes are what all pieces of a film in MP4 share, from the first to the last, and nothing
/// else.
bool isMp4Header(QByteArrayView bytes);
/// `header` is what all pieces of the film share, "#EXT-X-MAP" in a list.
std::optional<double> startOfMp4(const QByteArray& header, const QByteArray& piece);
std::optional<double> startOfTransportStream(const QByteArray& piece);
