#include "app/sources/quark/matching_subtitles.h"

#include <QSet>

QString normalizeMediaName(const QString& fileName) {
    static const QRegularExpression marks(QStringLiteral(R"([\[\]\(\)【】._\-]+)"));
    QString name = fileName.toLower();
    if (const qsizetype dot = name.lastIndexOf('.'); dot >= 0)
        name.truncate(dot);
    return name.replace(marks, " ").simplified();
}

double subtitleNameSimilarity(const QString& one, const QString& other) {
    if (other.isEmpty())
        return 0;
    if (one.contains(other) || other.contains(one))
        return double(std::min(one.size(), other.size())) / double(std::max(one.size(), other.size()));
    const QStringList words = one.split(' ', Qt::SkipEmptyParts);
    const QStringList otherWords = other.split(' ', Qt::SkipEmptyParts);
    const QSet<QString> all(words.begin(), words.end());
    const QSet<QString> otherAll(otherWords.begin(), otherWords.end());
    const auto shared = double((all & otherAll).size());
    return shared / double((all | otherAll).size());
}

std::vector<QuarkEntry> subtitlesBeside(const QuarkEntry& video, const std::vector<QuarkEntry>& files) {
    constexpr size_t few = 5;
    std::vector<QuarkEntry> subtitles;
    for (const QuarkEntry& file : files)
        if (quarkFileKind(file.name()) == QuarkFileKind::subtitle)
            subtitles.push_back(file);
    return subtitles.size() > few ? findMatchingSubtitles(video, subtitles) : subtitles;
}

std::vector<QuarkEntry> findMatchingSubtitles(const QuarkEntry& video,
                                              const std::vector<QuarkEntry>& subtitles) {
    constexpr double enough = 0.45;
    const QString film = normalizeMediaName(video.name());
    if (film.isEmpty())
        return subtitles;
    std::vector<std::pair<double, QuarkEntry>> rated;
    for (const QuarkEntry& subtitle : subtitles)
        if (const double rate = subtitleNameSimilarity(film, normalizeMediaName(subtitle.name()));
            rate >= enough)
            rated.emplace_back(rate, subtitle);
    // The player shows the first one.
    std::ranges::stable_sort(rated, std::greater(), [](const auto& each) { return each.first; });
    std::vector<QuarkEntry> matching;
    for (auto& [rate, subtitle] : rated)
        matching.push_back(std::move(subtitle));
    return matching;
}
