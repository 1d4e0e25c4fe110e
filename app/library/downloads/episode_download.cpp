/*
 * Brings an episode to disk as one film file or as HLS segments with a local playlist. Each try
 * starts at the address again and goes on from what the folder holds, if that is of the same film.
 * A list takes the path from runOnce() through downloadHls() and readTrack() to fetchTracks(). The
 * episode's counters tell run() whether a try got further, while misses_ and end_ collect what
 * went wrong in parallel fetches.
 */
#include "app/library/downloads/episode_download.h"

#include "app/library/downloads/episode_folder.h"
#include "platform/async/in_parallel.h"
#include "platform/text/log.h"

#include <QUrl>

#include <numeric>

namespace {

constexpr int segmentsAtOnce = 3;
// Lists within lists are opened three deep and a fourth fails, which also stops a list that names
// itself.
constexpr int mostNesting = 3;

bool isList(const HlsSegment& segment) {
    return QUrl(segment.uri).path().endsWith(".m3u8", Qt::CaseInsensitive);
}

/// Films may begin alike, so this one tells most.
std::optional<OfflineFile> furthestPart(const QString& folder, const std::vector<OfflineFile>& files) {
    const auto isThere = [&folder](const OfflineFile& file) {
        return QFileInfo(folder + '/' + file.name).size() > 0;
    };
    const auto part = std::find_if(files.rbegin(), files.rend(), isThere);
    return part == files.rend() ? std::nullopt : std::optional(*part);
}

} // namespace

// Patience starts over with each gain. Pairs compare by segments first, then by bytes: from (4,
// 900) to (5, 100) is a gain, and so is (0, 900) to (0, 950), as with a film in one file.
Task<> EpisodeDownload::run() {
    const auto reached = [this] { return std::pair(episode_->downloadedSegments, episode_->totalBytes); };
    auto furthest = reached();
    for (Retries retries(patienceWithLine);; co_await fetcher_.pause(retries))
        try {
            co_await runOnce();
            co_return;
        } catch (const LineBroken& problem) {
            if (reached() > furthest)
                retries.startOver();
            // A new try counts the folder afresh and may begin lower. The highest mark stays, so
            // that merely coming back to it is no gain.
            furthest = std::max(furthest, reached());
            if (!retries.areOver())
                continue;
            // A web page may come from the network on the way, so it is waited out like a broken
            // line. If it is still there in the end, the address is held to blame.
            if (dynamic_cast<const PageInstead*>(&problem))
                throw AddressRefused(0, problem.message());
            throw;
        }
}

/// The program may have ended before the record said that the film is there.
Task<bool> EpisodeDownload::takeWholeFilm() {
    if (!episode_->isSinceBoot)
        co_return false;
    const Task<qint64> looking = inBackground([folder = folder_] { return sizeOfWholeFilm(folder); });
    const qint64 size = co_await looking;
    if (size > 0)
        episode_->totalBytes = size;
    co_return size > 0;
}

Task<> EpisodeDownload::runOnce() {
    const bool isThere = co_await takeWholeFilm();
    if (!isThere) {
        const std::optional<HlsText> list = co_await fetcher_.fetchList(episode_->networkUrl);
        if (list) {
            co_await downloadHls(*list);
            co_return;
        }
        logLine(QStringLiteral("DownloadManager: URL is not M3U8, falling back to direct download"));
        episode_->totalSegments = 1;
        // Stays 0 until the film is whole, so until then run() sees a gain by the bytes alone.
        episode_->downloadedSegments = 0;
        co_await fetcher_.fetchFilm(episode_->networkUrl, folder_);
    }
    // Reached by a film found whole and by one just fetched. A failed fetch leaves by its
    // exception, with localFilePath untouched.
    episode_->totalSegments = 1;
    episode_->downloadedSegments = 1;
    episode_->downloadDirectory = folder_;
    episode_->localFilePath = folder_ + '/' + filmFileName;
}

Task<> EpisodeDownload::downloadHls(HlsText list) {
    QString soundAddress;
    if (isHlsMaster(list.text)) {
        const HlsVariant best = pickHlsVariant(parseHlsMasterPlaylist(list.text, list.address));
        list = co_await fetchInnerList(best.uri);
        // Where the sound has the very address of the picture, two tracks would fetch everything
        // twice.
        soundAddress = best.soundUri == best.uri ? QString() : best.soundUri;
    }
    std::vector<Track> tracks;
    if (soundAddress.isEmpty()) {
        Track film = co_await readTrack(list, QString());
        // Only here: a sound of its own would have to lose the very same seconds.
        std::vector<HlsSegment> kept = filterHlsAdBreaks(film.segments);
        // The longest segment may have been among those cut, so the limit is measured anew.
        if (kept.size() < film.segments.size())
            film.targetDuration = maxHlsSegmentDuration(kept);
        film.segments = std::move(kept);
        tracks.push_back(std::move(film));
    } else {
        // The prefixes keep the tracks' playlists apart in their one folder. The picture must come
        // first, as fetchTracks() hands the lists to the master by position.
        Track picture = co_await readTrack(list, QStringLiteral("picture_"));
        tracks.push_back(std::move(picture));
        const HlsText soundList = co_await fetchInnerList(soundAddress);
        Track sound = co_await readTrack(soundList, QStringLiteral("sound_"));
        tracks.push_back(std::move(sound));
    }
    co_await fetchTracks(std::move(tracks));
}

Task<HlsText> EpisodeDownload::fetchInnerList(QString address) {
    const std::optional<HlsText> list = co_await fetcher_.fetchList(address);
    if (!list)
        throw Failure(QStringLiteral("URL 不是 M3U8 播放列表"));
    co_return *list;
}

Task<EpisodeDownload::Track> EpisodeDownload::readTrack(HlsText list, QString prefix) {
    HlsMediaPlaylist playlist = parseHlsMediaPlaylist(list.text, list.address);
    if (!playlist.isComplete)
        throw Failure(QStringLiteral("不支持下载直播流"));
    Track track;
    track.prefix = prefix;
    track.targetDuration = playlist.targetDuration;
    track.segments = co_await expandNested(std::move(playlist.segments), mostNesting);
    // Asked only after nested lists are opened, as those may be empty, too.
    if (track.segments.empty())
        throw Failure(QStringLiteral("M3U8 中未找到可下载的分片"));
    co_return track;
}

// Puts the parts of an inner list in the place of the segment that named it. If a list at
// discontinuity 0 has parts at 0 and 1, and the next segment is at 1, the result is 0, 1 and 2:
// the border inside goes into offset and shifts what follows.
Task<std::vector<HlsSegment>> EpisodeDownload::expandNested(std::vector<HlsSegment> segments, int depth) {
    std::vector<HlsSegment> flat;
    int offset = 0;
    for (HlsSegment& segment : segments) {
        segment.discontinuity += offset;
        if (!isList(segment)) {
            flat.push_back(std::move(segment));
            continue;
        }
        if (depth == 0)
            throw Failure(QStringLiteral("播放列表嵌套过深"));
        const HlsText list = co_await fetchInnerList(segment.uri);
        HlsMediaPlaylist inner = parseHlsMediaPlaylist(list.text, list.address);
        std::vector<HlsSegment> parts = co_await expandNested(std::move(inner.segments), depth - 1);
        int borders = 0;
        for (HlsSegment& part : parts) {
            borders = std::max(borders, part.discontinuity);
            // The offset of earlier lists is in segment.discontinuity already and must not be
            // added twice.
            part.discontinuity += segment.discontinuity;
            flat.push_back(std::move(part));
        }
        offset += borders;
    }
    co_return flat;
}

Task<> EpisodeDownload::fetchTracks(std::vector<Track> tracks) {
    std::vector<OfflineFile> segments;
    std::vector<OfflineFile> others;
    QByteArray origin;
    std::set<QString> names;
    for (const Track& track : tracks) {
        std::ranges::move(segmentFiles(track.segments, track.prefix), std::back_inserter(segments));
        std::ranges::move(keyAndMapFiles(track.segments, track.prefix), std::back_inserter(others));
        origin += hlsFingerprint(track.segments);
    }
    // Segments only: keys, maps and playlists of an earlier try are not among these names, so
    // prepareFolder() removes them and they are made anew below.
    for (const OfflineFile& file : segments)
        names.insert(file.name);
    // With another origin, prepareFolder() would empty the folder. Where the bytes show the same
    // film, the new origin is noted first, and the parts stay.
    if (originOfFolder(folder_) != origin && co_await isFilmInFolder(tracks))
        noteOrigin(folder_, origin);
    const Task<QHash<QString, qint64>> preparing =
        inBackground([folder = folder_, origin, names] { return prepareFolder(folder, origin, names); });
    const QHash<QString, qint64> present = co_await preparing;

    episode_->downloadDirectory = folder_;
    episode_->totalSegments = int(segments.size());
    episode_->downloadedSegments = int(present.size());
    episode_->totalBytes = std::accumulate(present.begin(), present.end(), qint64(0));
    noteProgress();
    for (const OfflineFile& file : others) {
        const qint64 size = co_await fetcher_.fetchPatiently(file, folder_);
        episode_->totalBytes += size;
    }
    std::erase_if(segments, [&present](const OfflineFile& file) { return present.contains(file.name); });
    co_await fetchSegments(std::move(segments));

    // Comes after fetchSegments(), which throws when a segment is missing, so the playlist is
    // written only once they are all there.
    const Task<> writing = inBackground([folder = folder_, tracks] {
        const bool isOne = tracks.size() == 1;
        QStringList lists;
        for (const Track& track : tracks) {
            lists << folder + '/' + track.prefix + "playlist.m3u8";
            writeWhole(
                lists.last(),
                buildLocalHlsPlaylist(track.segments, track.prefix, folder, track.targetDuration).toUtf8());
        }
        // A single track has no prefix, so its list is playlist.m3u8 already. With two, the master
        // takes that name.
        if (!isOne)
            writeWhole(folder + "/playlist.m3u8", buildLocalHlsMaster(lists[0], lists[1]).toUtf8());
    });
    co_await writing;
    episode_->localFilePath = folder_ + "/playlist.m3u8";
}

/// Hosts that sign the path give the same film another one each time, while its other qualities may have the
/// same names. Only the bytes tell: of each track, a part that is there comes once more.
Task<bool> EpisodeDownload::isFilmInFolder(std::vector<Track> tracks) {
    // A track with no part there is passed over, so an empty folder gives true. If a fetch fails,
    // its exception leaves before prepareFolder() has deleted anything.
    for (const Track& track : tracks) {
        const std::vector<OfflineFile> files = segmentFiles(track.segments, track.prefix);
        const Task<std::optional<OfflineFile>> looking =
            inBackground([folder = folder_, files] { return furthestPart(folder, files); });
        std::optional<OfflineFile> part = co_await looking;
        if (!part)
            continue;
        // fetchFile() clears the file it writes to, so the copy needs another name, or it would
        // replace the part it is compared with.
        const QString known = folder_ + '/' + std::exchange(part->name, QStringLiteral("again"));
        co_await fetcher_.fetchPatiently(*part, folder_);
        const Task<bool> comparing =
            inBackground([known, again = folder_ + '/' + part->name] { return haveSameBytes(known, again); });
        const bool isSame = co_await comparing;
        if (!isSame)
            co_return false;
    }
    co_return true;
}

Task<> EpisodeDownload::fetchSegments(std::vector<OfflineFile> missing) {
    const auto fetch = [this](OfflineFile file) { return fetchSegment(std::move(file)); };
    // Misses of an earlier try would spoil the verdict below. end_ needs no reset, since run()
    // does not try again after what it holds.
    misses_ = {};
    const Task<std::vector<bool>> fetching = inParallel(segmentsAtOnce, std::move(missing), fetch);
    const std::vector<bool> results = co_await fetching;
    if (end_)
        std::rethrow_exception(end_);
    const auto failed = std::ranges::count(results, false);
    if (failed == 0)
        co_return;
    const bool isForOneReason = episode_->downloadedSegments == 0 && misses_.reasons.size() == 1;
    const QString text =
        isForOneReason ? *misses_.reasons.begin() : QStringLiteral("%1 个分片下载失败").arg(failed);
    // The order matters: one refused address among ten broken lines ends the run. Another try
    // follows only when every miss was a broken line, as a single one of another kind clears
    // mayPass.
    if (misses_.isRefused)
        throw AddressRefused(0, text);
    if (misses_.mayPass)
        throw LineBroken(text);
    throw Failure(text);
}

Task<bool> EpisodeDownload::fetchSegment(OfflineFile file) {
    if (end_)
        co_return false;
    try {
        const qint64 size = co_await fetcher_.fetchPatiently(file, folder_);
        episode_->totalBytes += size;
        ++episode_->downloadedSegments;
        noteProgress();
        co_return true;
    } catch (const Failure& failure) {
        misses_.reasons << failure.message();
        misses_.isRefused = misses_.isRefused || dynamic_cast<const AddressRefused*>(&failure);
        misses_.mayPass = misses_.mayPass && dynamic_cast<const LineBroken*>(&failure);
    } catch (...) {
        // Not a Failure, so it concerns more than this segment. Those that have not begun give up
        // at the check above, and fetchSegments() throws it again.
        end_ = std::current_exception();
    }
    co_return false;
}

// A share of 1, not of 100: 3 of 4 give 0.75. totalSegments must be set before, and without the
// cast the result would be 0 until the last segment.
void EpisodeDownload::noteProgress() {
    episode_->progressPercent = double(episode_->downloadedSegments) / episode_->totalSegments;
}
