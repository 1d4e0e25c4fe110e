#pragma once

#include "app/player/hls/film_part.h"

/// Subtitles that lie beside a film.
struct SubtitlesBeside {
    QString name;
    QString language;
    bool isDefault = false;
    bool isForced = false;
    /// Where they lie on this machine once they were fetched.
    QString file;
    /// They come in hundreds of pieces, so nobody fetches what nobody reads.
    std::function<Task<>(CancelToken)> fetch;
};

/// Those in one list, for a film that is made of these parts.
SubtitlesBeside subtitlesOf(std::shared_ptr<const HlsReader> reader, const HlsRendition& about,
                            std::shared_ptr<const std::vector<FilmPart>> film, const QString& file);
