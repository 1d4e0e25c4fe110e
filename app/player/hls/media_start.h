#pragma once

#include "app/player/hls/hls_playlist.h"

/// At which second the times of a piece of film begin, read from its first bytes. None where these do not
/// tell: they are encrypted, or something else.

/// Whether these bytes are what all pieces of a film in MP4 share, from the first to the last, and nothing
/// else.
bool isMp4Header(QByteArrayView bytes);
/// `header` is what all pieces of the film share, "#EXT-X-MAP" in a list.
std::optional<double> startOfMp4(const QByteArray& header, const QByteArray& piece);
/// The box that tells where the pieces of a film in one file lie, for files that lack it. It goes between the
/// film's header and a copy of the file. Each piece has `lead` bytes before what it is about.
QByteArray mp4Index(const QByteArray& header, double start, const std::vector<HlsSegment>& pieces,
                    qint64 lead);
/// How many, read from the first bytes of one.
qint64 leadOfMp4(QByteArrayView piece);
std::optional<double> startOfTransportStream(const QByteArray& piece);
