/*
 * Picks the subtitle files that fit a video, best first, and fetches a link to one before a
 * deadline. `subtitlesAmong` filters a folder's files; `findMatchingSubtitles` then normalises
 * names, rates each by `subtitleNameSimilarity` and drops those of another episode or below the
 * bound.
 */
#include "app/sources/quark/matching_subtitles.h"

#include "app/sources/quark/quark_drive_client.h"
#include "app/sources/quark/release_names.h"

#include <QSet>

namespace {

// A number that is missing on either side fits whatever the other has: season 1 episode 2 agrees
// with a bare episode 2 but not with episode 3.
bool areOfOneEpisode(const SeasonEpisode& one, const SeasonEpisode& other) {
    const auto mayBeSame = [](std::optional<int> number, std::optional<int> otherNumber) {
        return !number || !otherNumber || *number == *otherNumber;
    };
    return mayBeSame(one.episode, other.episode) && mayBeSame(one.season, other.season);
}

} // namespace

std::vector<QuarkEntry> subtitlesAmong(const std::vector<QuarkEntry>& files) {
    std::vector<QuarkEntry> subtitles;
    std::ranges::copy_if(files, std::back_inserter(subtitles), [](const QuarkEntry& file) {
        return !file.isFolder() && quarkFileKind(file.name()) == QuarkFileKind::subtitle;
    });
    return subtitles;
}

Task<QString> subtitleLink(QuarkDriveClient& drive, Clock& clock, QString fileId, milliseconds latest) {
    // `latest` is a point on the scale of `clock.elapsed()`, not a span. When it has passed, no
    // link is asked for.
    const milliseconds left = latest - clock.elapsed();
    const Failure isLate(QStringLiteral("网盘太久没有给出链接"));
    if (left <= 0ms)
        throw isLate;
    const Task<QString> asking = drive.directDownloadUrl(fileId);
    const bool isThere = co_await doneWithin(clock, asking, left);
    if (!isThere)
        throw isLate;
    co_return co_await asking;
}

QString normalizeMediaName(const QString& fileName) {
    static const QRegularExpression marks(QStringLiteral(R"([\[\]\(\)【】._\-]+)"));
    QString name = fileName.toLower();
    // The ending must go while its dot is still there: "[Group] Film.02.mkv" becomes "[group]
    // film.02", then "group film 02".
    if (const qsizetype dot = name.lastIndexOf('.'); dot >= 0)
        name.truncate(dot);
    return name.replace(marks, " ").simplified();
}

double subtitleNameSimilarity(const QString& one, const QString& other) {
    if (other.isEmpty())
        return 0;
    // "film 02" within "film 02 zh" gives 7 / 10 = 0.7; otherwise shared words count against the
    // distinct words of both, so "film a 02" and "film b 02" give 2 / 4 = 0.5.
    if (one.contains(other) || other.contains(one))
        return double(std::min(one.size(), other.size())) / double(std::max(one.size(), other.size()));
    const QStringList words = one.split(' ', Qt::SkipEmptyParts);
    const QStringList otherWords = other.split(' ', Qt::SkipEmptyParts);
    const QSet<QString> all(words.begin(), words.end());
    const QSet<QString> otherAll(otherWords.begin(), otherWords.end());
    const auto shared = double((all & otherAll).size());
    return shared / double((all | otherAll).size());
}

std::vector<QuarkEntry> findMatchingSubtitles(const QuarkEntry& video,
                                              const std::vector<QuarkEntry>& subtitles) {
    constexpr size_t few = 5;
    // With five subtitles or fewer the names need not be alike; the episode check alone decides.
    const double enough = subtitles.size() > few ? 0.45 : 0;
    const SeasonEpisode episode = parseSeasonEpisode(video.name());
    const QString film = normalizeMediaName(video.name());
    if (film.isEmpty())
        return subtitles;
    // "[Group] Title - 02 [1080p]" names its episode in a way of its own, and its sub-titles do it likewise.
    const auto isNamedAfterFilm = [&film](const QuarkEntry& subtitle) {
        // The added spaces make the match end at a whole word: "film 1" fits "film 1 zh" but not
        // "film 10".
        return (normalizeMediaName(subtitle.name()) + ' ').startsWith(film + ' ');
    };
    // The name filter applies when at least one subtitle passes it, so it cannot empty the list by
    // itself.
    const bool areNamedAfterFilms =
        !episode.episode && subtitles.size() > few && std::ranges::any_of(subtitles, isNamedAfterFilm);
    std::vector<std::pair<double, QuarkEntry>> rated;
    for (const QuarkEntry& subtitle : subtitles) {
        if (areNamedAfterFilms && !isNamedAfterFilm(subtitle))
            continue;
        const double rate = subtitleNameSimilarity(film, normalizeMediaName(subtitle.name()));
        if (rate >= enough && areOfOneEpisode(episode, parseSeasonEpisode(subtitle.name())))
            rated.emplace_back(rate, subtitle);
    }
    // The player shows the first one.
    std::ranges::stable_sort(rated, std::greater(), [](const auto& each) { return each.first; });
    std::vector<QuarkEntry> matching;
    for (auto& [rate, subtitle] : rated)
        matching.push_back(std::move(subtitle));
    return matching;
}
