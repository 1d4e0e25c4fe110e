/*
 * Turns a subtitle list in many pieces into one file, but only when the fetch function made by
 * subtitlesOf() is called. readSubtitles() loads the pieces, works out where each film part
 * begins, and lets JoinedSubtitles put the cues together; fetchSubtitles() then writes the result.
 */
#include "app/player/hls/film_subtitles.h"

#include "app/player/hls/web_vtt.h"
#include "platform/async/in_parallel.h"

#include <QFile>

namespace {

using FilmParts = std::shared_ptr<const std::vector<FilmPart>>;

Task<QString> readSubtitles(std::shared_ptr<const HlsReader> reader, QString address, FilmParts film,
                            CancelToken cancel) {
    const auto list = co_await reader->list(address);
    const std::vector<HlsSegment> segments = parseHlsMediaPlaylist(list.first, list.second).segments;
    const auto read = [reader, cancel](HlsSegment segment) { return reader->words(segment, cancel); };
    const std::vector<QByteArray> pieces = co_await inParallel(8, segments, read);

    // For each film part, the start of its own clock, if known, and its place in the whole film.
    // Parts of 600 and 30 seconds get the places 0 and 600.
    std::vector<std::pair<std::optional<double>, double>> times;
    double place = 0;
    for (const FilmPart& part : *film) {
        // The start may not have been read with the guide; then it is asked for here.
        const std::optional<double> start = part.start ? part.start : co_await startOf(reader, part);
        times.emplace_back(start, place);
        place += part.length();
    }
    JoinedSubtitles subtitles;
    for (size_t index = 0; index < pieces.size(); ++index) {
        // Borders are counted from the first piece: discontinuities 4, 4, 5 give parts 0, 0, 1. A
        // number beyond the film's parts falls back to the last one, which requires at least one
        // part.
        const int borders = segments[index].discontinuity - segments.front().discontinuity;
        const auto [start, beginning] = times[std::min(size_t(borders), times.size() - 1)];
        subtitles.add(QString::fromUtf8(pieces[index]), start, beginning);
    }
    co_return subtitles.text();
}

Task<> fetchSubtitles(std::shared_ptr<const HlsReader> reader, QString address, FilmParts film, QString name,
                      CancelToken cancel) {
    // An existing file counts as complete, so a second call downloads nothing.
    if (QFile::exists(name))
        co_return;
    const QString text = co_await readSubtitles(reader, address, film, cancel);
    if (text.isEmpty())
        throw Failure(QStringLiteral("字幕内容格式异常"));
    const QByteArray bytes = text.toUtf8();
    QFile file(name);
    // A short write or a failed flush, as on a full disk, counts as failure.
    if (file.open(QIODevice::WriteOnly) && file.write(bytes) == bytes.size() && file.flush())
        co_return;
    // A partial file must not remain, or the next call would take it for a complete one.
    file.remove();
    throw Failure(QStringLiteral("字幕临时文件创建失败"));
}

} // namespace

SubtitlesBeside subtitlesOf(std::shared_ptr<const HlsReader> reader, const HlsRendition& about,
                            FilmParts film, const QString& file) {
    return {.name = about.name,
            .language = about.language,
            .isDefault = about.isDefault,
            .isForced = about.isForced,
            .file = file,
            .fetch = [reader, address = about.uri, film, file](CancelToken cancel) {
                return fetchSubtitles(reader, address, film, file, cancel);
            }};
}
