#pragma once

#include "app/sources/quark/drive_entries.h"

/// People keep films in folders of a few shapes, and each is shown in a way of its own.
enum class QuarkFolderKind {
    seasons,  ///< a series with a folder for each season
    episodes, ///< the episodes of one season
    versions, ///< several files of one film
    library,  ///< a collection with a folder for each title
    plain
};

/// "S01", "Season 2", "第三季".
bool isSeasonFolderName(const QString& name);
QuarkFolderKind classifyQuarkFolder(const std::vector<Json>& entries);

/// The version that plays most easily for everybody in a room: the smallest in 1080P, else the smallest.
/// There has to be one.
QuarkEntry pickDefaultVersion(const std::vector<QuarkEntry>& videos);
/// What to watch next, in the order of the episodes: the one that was left, or the one after it. None when
/// all were watched.
std::optional<QuarkEntry> findNextEpisode(const std::vector<QuarkEntry>& episodes);
/// "S01E02", "第03话"; the whole name when it tells no title.
QString episodeShortLabel(const QuarkEntry& episode);

/// A folder's entries sorted into what can be opened, played and neither; read once for each listing.
struct FolderContents {
    FolderContents() = default;
    /// The drive's root is plain whatever it holds.
    FolderContents(std::vector<Json> entries, bool isRoot, bool isInEpisodeOrder = false);

    bool isEmpty() const { return folders.empty() && videos.empty() && others.empty(); }
    /// Those that are seasons, or those that are not.
    std::vector<QuarkEntry> seasons(bool areSeasons = true) const;

    QuarkFolderKind kind = QuarkFolderKind::plain;
    std::vector<QuarkEntry> folders;
    /// In the order of their episodes where they are such or that is wanted, else by name.
    std::vector<QuarkEntry> videos;
    std::vector<QuarkEntry> others;
};

/// For QML.
QVariantList toVariants(const std::vector<QuarkEntry>& entries);
