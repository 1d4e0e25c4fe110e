#pragma once

#include "app/player/hls/film_subtitles.h"

/// How the player comes through a film in segments.
struct FilmGuide {
    /// What it opens in place of the film's address.
    QString address;
    /// What is beside the film at that address.
    std::vector<SubtitlesBeside> subtitles;
};

/// Whether it is a list of segments; only these may need a guide.
bool mayNeedGuide(const QString& address);

/// The player library cannot seek in HLS films whose segments are MP4, takes the first border in a film for
/// its end, and reads all qualities, sounds and subtitles before it begins. This leads it through such a
/// film, by what it needs alone. Empty where the film's own address does as well. Files are written into the
/// folder, which has to stay while the film plays.
Task<FilmGuide> filmGuide(HttpClient* http, Clock* clock, QString address, HttpHeaders headers,
                          QString folder);
