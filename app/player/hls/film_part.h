#pragma once

#include "app/player/hls/hls_reader.h"

/// What lies between two borders of a film, or of a sound beside it.
struct FilmPart {
    /// A list of its own.
    QString list;
    HlsMediaPlaylist playlist;
    /// What its segments share where the player can be led through them one by one, which it can in MP4.
    QByteArray header;
    /// See mp4Index().
    qint64 lead = 0;
    /// When its own times begin.
    std::optional<double> start;

    double length() const;
    /// All segments lie in one file.
    bool isOneFile() const { return playlist.segments.front().range.has_value(); }
};

/// None for a live stream, and for a list that names anything but the web. `place` is where it was found.
Task<std::vector<FilmPart>> readParts(std::shared_ptr<const HlsReader> reader, QString list, QString place);
/// None where its first segment does not tell.
Task<std::optional<double>> startOf(std::shared_ptr<const HlsReader> reader, FilmPart part);
bool areInMp4(const std::vector<FilmPart>& parts);
