/*
 * Cuts a media list at its borders into parts and finds out what the player needs to know about
 * each. readParts() parses every part and fetches the MP4 header where isPlainMp4() allows it; an
 * empty header marks a part that cannot be led by segments, and areInMp4() relies on that.
 * startOf() is a separate step, as it costs further requests, and it also handles transport
 * streams.
 */
#include "app/player/hls/film_part.h"

#include "app/player/hls/hls_list.h"
#include "app/player/hls/media_start.h"
#include "platform/async/in_parallel.h"

#include <algorithm>

namespace {

/// Segments in MP4 that the player can be led through: each in a file of its own, or all in one.
bool isPlainMp4(const HlsMediaPlaylist& list) {
    const HlsSegment& first = list.segments.front();
    // The byte at which the next segment must begin. If the first starts at 800 and is 500 long,
    // the second has to start at 1300 in the same file. Segments with and without ranges may not
    // be mixed.
    qint64 place = first.range ? first.range->start : 0;
    return first.map && !first.map->key &&
           std::ranges::all_of(list.segments, [&first, &place](const HlsSegment& segment) {
               const bool isNext =
                   segment.range ? segment.uri == first.uri && segment.range->start == place : !first.range;
               place += segment.range ? segment.range->length : 0;
               // One shared header serves the whole part, so every segment must name the same map,
               // and none may be encrypted.
               return isNext && segment.map == first.map && !segment.key;
           });
}

Task<FilmPart> withHeader(std::shared_ptr<const HlsReader> reader, FilmPart part) {
    if (!isPlainMp4(part.playlist))
        co_return part;
    const HlsSegment first = part.playlist.segments.front();
    part.header = co_await reader->mp4Header(*first.map);
    // Only a part in one file needs the lead, which is read from the beginning of its first
    // segment.
    if (part.isOneFile())
        part.lead = leadOfMp4(co_await reader->start(first.uri, first.range));
    co_return part;
}

} // namespace

double FilmPart::length() const {
    double seconds = 0;
    for (const HlsSegment& segment : playlist.segments)
        seconds += segment.duration;
    return seconds;
}

Task<std::vector<FilmPart>> readParts(std::shared_ptr<const HlsReader> reader, QString list, QString place) {
    std::vector<FilmPart> parts;
    for (const QString& text : partsBetweenBorders(list, place))
        parts.push_back({.list = text, .playlist = parseHlsMediaPlaylist(text, place)});
    // Holds the reader by value, because the tasks may run on after this function has returned.
    const auto completed = [reader](FilmPart part) { return withHeader(reader, part); };
    return inParallel(8, parts, completed);
}

Task<std::optional<double>> startOf(std::shared_ptr<const HlsReader> reader, FilmPart part) {
    const HlsSegment first = part.playlist.segments.front();
    // The times in an encrypted segment cannot be read here, so the start stays unknown.
    if (first.key)
        co_return std::nullopt;
    try {
        // Requested before the header, so that the two requests can overlap.
        const Task<QByteArray> piece = reader->start(first.uri, first.range);
        if (!first.map)
            co_return startOfTransportStream(co_await piece);
        QByteArray header = part.header;
        // A part that is not plain MP4 has no stored header even if its first segment names a map,
        // so it is fetched now.
        if (header.isEmpty())
            header = co_await reader->start(first.map->uri, first.map->range);
        co_return startOfMp4(header, co_await piece);
    } catch (const Failure&) {
        // The player says it better.
        co_return std::nullopt;
    }
}

bool areInMp4(const std::vector<FilmPart>& parts) {
    // The check for emptiness matters: none_of is true for an empty list, and callers take the
    // first part after a yes.
    return !parts.empty() &&
           std::ranges::none_of(parts, [](const FilmPart& part) { return part.header.isEmpty(); });
}
