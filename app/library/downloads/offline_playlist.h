#pragma once

#include "app/player/hls/hls_playlist.h"

#include <QHash>

/// A film in HLS as it lies in a folder of this machine: which files it consists of, and the lists that a
/// player reads.

/// Sites put advertising between two borders. Leaves out what is too short to be film.
std::vector<HlsSegment> filterHlsAdBreaks(const std::vector<HlsSegment>& segments);

double maxHlsSegmentDuration(const std::vector<HlsSegment>& segments);

/// One file, and where it comes from.
struct OfflineFile {
    QString name;
    QString address;
    std::optional<HlsRange> range;

    bool operator==(const OfflineFile&) const = default;
};

/// `prefix` tells the files of a second list, its sound, from the first one's.
std::vector<OfflineFile> segmentFiles(const std::vector<HlsSegment>& segments, const QString& prefix);
/// What the segments cannot be played without, each once.
std::vector<OfflineFile> keyAndMapFiles(const std::vector<HlsSegment>& segments, const QString& prefix);

/// The list that plays those files from the folder.
QString buildLocalHlsPlaylist(const std::vector<HlsSegment>& segments, const QString& prefix,
                              const QString& folder, double targetDuration);
/// The list for a picture and a sound that have a list each.
QString buildLocalHlsMaster(const QString& pictureList, const QString& soundList);

/// Tells by its segments whether a film is the one that lies in a folder in part. Hosts give the same segment
/// another host and another query each time, so these count only where nothing else tells segments apart.
QByteArray hlsFingerprint(const std::vector<HlsSegment>& segments);

/// A list whose references all lead to files in its own folder, as whole paths; the text itself when they do.
QString withWholePaths(const QString& list, const QString& folder);
/// The same for a file. One that cannot be mended stays as it is. For workers.
void normalizeLocalPlaylist(const QString& file);
