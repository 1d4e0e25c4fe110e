/*
 * Works out the shape of one folder from its raw JSON listing and splits that listing into
 * folders, playable videos and the rest. The FolderContents constructor leads: it classifies the
 * listing while it is whole, sorts it by name, moves the entries into their lists, and puts the
 * videos in the order of their episodes where that is needed. The functions that pick an episode
 * or a version take such a list afterwards, and findNextEpisode relies on its order.
 */
#include "app/sources/quark_browser/folder_contents.h"

#include "app/sources/quark/release_names.h"
#include "platform/text/natural_order.h"
#include "platform/text/regex_text.h"

#include <set>

namespace {

double sizeOf(const QuarkEntry& entry) { return numberAt(entry.record(), "size"); }

// The total must not be zero. Both callers check a least number of entries before they divide.
double shareOf(size_t count, size_t total) { return double(count) / double(total); }

/// One film in several files: they last equally long, or nearly so with one year in all names.
bool areVersions(const std::vector<const Json*>& videos) {
    qint64 shortest = std::numeric_limits<qint64>::max();
    qint64 longest = 0;
    for (const Json* video : videos) {
        shortest = std::min(shortest, quarkFileDuration(*video));
        longest = std::max(longest, quarkFileDuration(*video));
    }
    // One file without a positive duration is enough to say no, because nothing can then be
    // compared.
    if (shortest <= 0)
        return false;
    // The gap is a share of the longest file. With 7200 as the longest, 7000 gives 0.028 and
    // passes at once, 6700 gives 0.069 and leaves it to the years, and 6500 gives 0.097 and fails.
    const double difference = double(longest - shortest) / double(longest);
    if (difference <= 0.03)
        return true;
    if (difference > 0.08)
        return false;
    // A name without a year counts as a value of its own. So 2019 beside a name with no year makes
    // two values and fails, and names that all lack a year make one value that is empty, which
    // fails too.
    std::set<std::optional<int>> years;
    for (const Json* video : videos)
        years.insert(parseMediaTitle(quarkFileName(*video)).year);
    return years.size() == 1 && years.begin()->has_value();
}

bool tellsATitle(const Json& folder) {
    const ParsedMediaTitle parsed = parseMediaTitle(quarkFileName(folder));
    return parsed.year || !parsed.tags.isEmpty() || parsed.episodeCount || parsed.seasonCount ||
           parsed.partCount;
}

/// Folders first, then by name.
void sortByName(std::vector<Json>& entries) {
    // Each name is read from its record once here, not again for every comparison.
    std::vector<std::pair<QString, Json>> named;
    named.reserve(entries.size());
    for (Json& entry : entries) {
        QString name = quarkFileName(entry);
        named.emplace_back(std::move(name), std::move(entry));
    }
    // Entries of the same type whose names compare equal keep the order of the listing, as the
    // sort is stable.
    std::ranges::stable_sort(named, [](const auto& one, const auto& other) {
        const bool isFolder = isQuarkFolder(one.second);
        return isFolder != isQuarkFolder(other.second) ? isFolder
                                                       : naturalCompare(one.first, other.first) < 0;
    });
    for (size_t place = 0; place < named.size(); ++place)
        entries[place] = std::move(named[place].second);
}

} // namespace

bool isSeasonFolderName(const QString& name) {
    // The name has to begin with the season, and no Latin letter or digit may follow it. "S01
    // 1080p" passes, while "S01E02" fails at the E and so is not taken for a season.
    static const QRegularExpression season = browserRegex(
        R"(^\s*(S\d{1,2}|Season\s*\d{1,2}|第\s*[一二三四五六七八九十\d]{1,3}\s*季)(?![A-Za-z0-9]))", "i");
    return season.match(name).hasMatch();
}

QuarkFolderKind classifyQuarkFolder(const std::vector<Json>& entries) {
    // These point into `entries`, which must stay unchanged while they are in use.
    std::vector<const Json*> folders;
    std::vector<const Json*> videos;
    for (const Json& entry : entries) {
        if (isQuarkFolder(entry))
            folders.push_back(&entry);
        else if (isQuarkVideoEntry(entry))
            videos.push_back(&entry);
    }
    // The tests run from here down and the first that fits decides, so their order matters.
    const auto seasons = std::ranges::count_if(
        folders, [](const Json* folder) { return isSeasonFolderName(quarkFileName(*folder)); });
    // More than half of the folders have to be seasons: 2 of 3 are enough, 2 of 4 are not. Videos
    // that lie beside them do not count.
    if (seasons >= 2 && size_t(seasons) * 2 > folders.size())
        return QuarkFolderKind::seasons;
    const auto numbered = std::ranges::count_if(videos, [](const Json* video) {
        return parseSeasonEpisode(quarkFileName(*video)).episode.has_value();
    });
    // Of 3 videos all must have an episode number, since 2 of 3 is only 0.67; of 4 videos, 3 are
    // enough.
    if (videos.size() >= 3 && shareOf(size_t(numbered), videos.size()) >= 0.7)
        return QuarkFolderKind::episodes;
    // Episodes can last equally long too, so this has to come after the test for them.
    if (folders.empty() && videos.size() >= 2 && videos.size() <= 6 && areVersions(videos))
        return QuarkFolderKind::versions;
    if (folders.size() < 6)
        return QuarkFolderKind::plain;
    const auto titles =
        std::ranges::count_if(folders, [](const Json* folder) { return tellsATitle(*folder); });
    // Of 6 folders, 3 have to tell a title (0.5), as 2 give only 0.33.
    return shareOf(size_t(titles), folders.size()) >= 0.4 ? QuarkFolderKind::library : QuarkFolderKind::plain;
}

QuarkEntry pickDefaultVersion(const std::vector<QuarkEntry>& videos) {
    const auto rank = [](const QuarkEntry& video) {
        // Pairs compare their first part first, and false comes before true. A large 1080P file
        // therefore beats a small 720P one, and size decides only within each of the two groups.
        return std::pair(quarkResolutionLabel(video.record()) != QLatin1String("1080P"), sizeOf(video));
    };
    return *std::ranges::min_element(videos, {}, rank);
}

std::optional<QuarkEntry> findNextEpisode(const std::vector<QuarkEntry>& episodes) {
    // Goes backwards, so the played episode furthest along decides, not the one played most
    // recently. With episodes 2 and 4 of 5 played, the answer is 4 while that is unfinished and 5
    // once it is watched. If the last in the list is watched, there is none, whatever was skipped
    // before it.
    for (size_t place = episodes.size(); place-- > 0;) {
        const QuarkEntry& episode = episodes[place];
        if (quarkLastPlayTime(episode.record()) <= 0)
            continue;
        if (!episode.isWatched())
            return episode;
        return place + 1 < episodes.size() ? std::optional(episodes[place + 1]) : std::nullopt;
    }
    return episodes.empty() ? std::nullopt : std::optional(episodes.front());
}

QString episodeShortLabel(const QuarkEntry& episode) {
    const EpisodeLabel label = formatEpisodeLabel(episode.name());
    // Takes what follows the last space, so a label "Some Show S01E02" becomes "S01E02".
    return label.hasTitle ? label.label.section(' ', -1) : episode.name();
}

FolderContents::FolderContents(std::vector<Json> entries, bool isRoot, bool isInEpisodeOrder) {
    // Has to come before the loop below, which moves the entries away.
    if (!isRoot)
        kind = classifyQuarkFolder(entries);
    // Sorted before the split, so that each of the three lists comes out in order by itself.
    sortByName(entries);
    std::vector<Json> playable;
    for (Json& entry : entries) {
        if (isQuarkFolder(entry))
            folders.emplace_back(std::move(entry));
        else if (isPlayableName(quarkFileName(entry)))
            playable.push_back(std::move(entry));
        else
            others.emplace_back(std::move(entry));
    }
    // The drive may know a video that the player cannot open from here.
    if (playable.empty() && (kind == QuarkFolderKind::episodes || kind == QuarkFolderKind::versions))
        kind = QuarkFolderKind::plain;
    // The videos stay JSON until here because the sort works on the records. Versions keep the
    // order of their names unless the caller asks for episode order.
    if (isInEpisodeOrder || kind == QuarkFolderKind::episodes)
        sortQuarkEpisodes(playable);
    for (Json& video : playable)
        videos.emplace_back(std::move(video));
}

std::vector<QuarkEntry> FolderContents::seasons(bool areSeasons) const {
    std::vector<QuarkEntry> found;
    for (const QuarkEntry& folder : folders)
        if (isSeasonFolderName(folder.name()) == areSeasons)
            found.push_back(folder);
    return found;
}

QVariantList toVariants(const std::vector<QuarkEntry>& entries) {
    QVariantList list;
    for (const QuarkEntry& entry : entries)
        list.append(QVariant::fromValue(entry));
    return list;
}
