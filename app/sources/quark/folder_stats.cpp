/*
 * Sums up a folder's videos for its card and shares stored reads between callers. `get` hands out
 * a stored task or starts `read`, which waits for a turn and calls `compute`; that lists the
 * folder and passes its videos to `quarkFolderStatsOf`. Without videos it looks into subfolders
 * for a cover.
 */
#include "app/sources/quark/folder_stats.h"

#include "app/sources/quark/drive_texts.h"
#include "app/sources/quark/release_names.h"

QString QuarkFolderStats::summary() const {
    return joinFacts({videoCount > 0 ? QStringLiteral("%1 集").arg(videoCount) : QString(),
                      formatWatchTimeShort(totalDuration), formatByteSize(totalSize)});
}

QString QuarkFolderStats::lastWatched() const {
    return lastWatchedEntry.fid().isEmpty() ? QString() : formatEpisodeLabel(lastWatchedEntry.name()).label;
}

QuarkFolderStats quarkFolderStatsOf(std::vector<Json> videos) {
    QuarkFolderStats stats;
    sortQuarkEpisodes(videos);
    QStringList resolutions;
    for (const Json& video : videos) {
        stats.totalDuration += quarkFileDuration(video);
        stats.totalSize += numberAt(video, "size");
        if (const QString label = quarkResolutionLabel(video);
            !label.isEmpty() && !resolutions.contains(label))
            resolutions.append(label);
        // Each hit replaces the one before, so the latest episode in order wins, whichever was
        // played last.
        if (quarkLastPlayTime(video) > 0)
            stats.lastWatchedEntry = QuarkEntry(video);
    }
    stats.videoCount = int(videos.size());
    stats.resolutionLabel = resolutions.join(QStringLiteral(" / "));
    if (!videos.empty())
        stats.cover = QuarkEntry(videos.front());
    return stats;
}

Task<QuarkFolderStats> QuarkFolderStatsCache::get(QString folderId) {
    if (const auto known = known_.find(folderId); known != known_.end())
        return known->second;
    const Task<QuarkFolderStats> reading = read(folderId);
    // A read that is already done is not stored: had it failed, its `erase` would have run before
    // this insert and the failure would stay.
    if (!reading.isDone())
        known_.insert_or_assign(folderId, reading);
    return reading;
}

Task<QuarkFolderStats> QuarkFolderStatsCache::read(QString folderId) {
    const CancelSource never;
    try {
        // One turn covers the whole descent. `compute` takes none itself, since nested calls
        // waiting for turns held by their callers could block for good.
        const Turns::Turn turn = co_await turns_.take(never.token());
        QuarkFolderStats stats = co_await compute(folderId, 0);
        co_return stats;
    } catch (...) {
        known_.erase(folderId);
        throw;
    }
}

Task<QuarkFolderStats> QuarkFolderStatsCache::compute(QString folderId, int depth) {
    const std::vector<Json> entries = co_await files_.listFolder(folderId);
    std::vector<Json> videos;
    std::vector<QString> folders;
    for (const Json& entry : entries) {
        if (isQuarkVideoEntry(entry))
            videos.push_back(entry);
        else if (isQuarkFolder(entry) && folders.size() < 2)
            folders.push_back(quarkFileId(entry));
    }
    if (!videos.empty())
        co_return quarkFolderStatsOf(std::move(videos));
    QuarkFolderStats stats;
    constexpr int deepest = 2;
    for (const QString& folder : folders) {
        // With two folders per level and depths 0 to 2, at most 1 + 2 + 4 = 7 folders are listed.
        if (depth >= deepest || stats.hasCover())
            break;
        const QuarkFolderStats inside = co_await compute(folder, depth + 1);
        stats.cover = inside.cover;
    }
    co_return stats;
}
