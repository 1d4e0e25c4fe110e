/*
 * Turns the segments of an HLS film into names of local files and into the lists that play them
 * from a folder. Ad breaks have to be filtered out before names are given, because a segment's
 * name is its position. The playlist writer works the names out anew from the segments and prefix,
 * so it needs the same list in the same order as the download had. Apart from that, a hash
 * recognises a film that was begun earlier, and stored lists get their references made whole.
 */
#include "app/library/downloads/offline_playlist.h"

#include "platform/async/failure.h"
#include "platform/saved_file/saved_file.h"
#include "platform/text/local_path.h"
#include "platform/text/log.h"

#include <QCryptographicHash>
#include <QFile>
#include <QRegularExpression>
#include <QSet>
#include <QUrl>

#include <algorithm>
#include <cmath>
#include <map>

namespace {

// In seconds. A group this long is kept wherever it stands, however long the longest one is.
constexpr double surelyFilm = 180;

/// The same bytes under the same key have one file.
QString idOf(const HlsMap& map) {
    return map.range ? QStringLiteral("%1 %2 %3").arg(map.uri).arg(map.range->start).arg(map.range->length)
                     : map.uri;
}

// Good for one list: text_, key_ and map_ remember what has been written, so that a key or map
// line appears only where it changes. The segments are held by reference and must outlive the
// writer.
class ListWriter {
public:
    ListWriter(const std::vector<HlsSegment>& segments, const QString& prefix, const QString& folder)
        : folder_(folder)
        , segments_(segments)
        , files_(segmentFiles(segments, prefix)) {
        // Keys and maps share this table. A key has no range, so idOf gives its bare address,
        // which is what addKey looks up.
        for (const OfflineFile& file : keyAndMapFiles(segments, prefix))
            names_.insert(idOf({file.address, file.range, {}}), file.name);
    }

    QString write(double targetDuration) {
        add("#EXTM3U");
        add("#EXT-X-VERSION:3");
        // Rounded up, 9.2 gives 10: the whole number must not fall below the longest segment.
        add("#EXT-X-TARGETDURATION:" + QString::number(std::ceil(targetDuration), 'f', 0));
        add("#EXT-X-MEDIA-SEQUENCE:0");
        // Starting from the first segment's own number keeps a border from standing before it.
        // Numbers 1, 1, 3 give one border, before the third segment.
        int border = segments_.empty() ? 0 : segments_.front().discontinuity;
        for (size_t index = 0; index < segments_.size(); ++index) {
            const HlsSegment& segment = segments_[index];
            if (std::exchange(border, segment.discontinuity) != segment.discontinuity)
                add("#EXT-X-DISCONTINUITY");
            // The map goes first, as it may switch to its own key; addKey then returns to the
            // segment's key before its path is written.
            addMap(segment.map);
            addKey(segment.key);
            add("#EXTINF:" + QString::number(segment.duration, 'f', 6) + ',');
            add(pathOf(files_[index].name));
        }
        add("#EXT-X-ENDLIST");
        return text_;
    }

private:
    void add(const QString& line) { text_ += line + '\n'; }
    QString pathOf(const QString& name) const { return folder_ + '/' + name; }

    void addMap(const std::optional<HlsMap>& map) {
        if (!map || map == map_)
            return;
        // It is packed with the key that stood before it, which may be another than the segment's.
        addKey(map->key);
        add(QStringLiteral("#EXT-X-MAP:URI=\"%1\"").arg(pathOf(names_.value(idOf(*map)))));
        map_ = map;
    }
    void addKey(const std::optional<HlsKey>& key) {
        // key_ starts empty, so a film that begins unencrypted gets no key line. NONE is written
        // only to end a key that was in force.
        if (key == key_)
            return;
        key_ = key;
        if (!key) {
            add("#EXT-X-KEY:METHOD=NONE");
            return;
        }
        const QString iv = key->iv.isEmpty() ? QString() : ",IV=" + key->iv;
        add(QStringLiteral("#EXT-X-KEY:METHOD=%1,URI=\"%2\"")
                .arg(key->method, pathOf(names_.value(key->uri))) +
            iv);
    }

    QString folder_;
    const std::vector<HlsSegment>& segments_;
    std::vector<OfflineFile> files_;
    QHash<QString, QString> names_;
    std::optional<HlsKey> key_;
    std::optional<HlsMap> map_;
    QString text_;
};

// What is neither a local path nor a web address counts as relative to the folder.
QString wholePath(const QString& reference, const QString& folder) {
    if (const auto file = localFileForPath(reference))
        return file->filePath();
    return isWebAddress(reference) ? reference : folder + '/' + reference;
}

} // namespace

std::vector<HlsSegment> filterHlsAdBreaks(const std::vector<HlsSegment>& segments) {
    // Segments with the same number are added up even when they are not neighbours.
    std::map<int, double> groups;
    for (const HlsSegment& segment : segments)
        groups[segment.discontinuity] += segment.duration;
    if (groups.size() < 2)
        return segments;
    double longest = 0;
    for (const auto& [number, seconds] : groups)
        longest = std::max(longest, seconds);
    const auto isFilm = [&](int number) {
        const double seconds = groups[number];
        const bool isAtAnEnd = number == groups.begin()->first || number == groups.rbegin()->first;
        // With a longest group of 100 s, a group at either end needs 30 s and one in the middle 10
        // s. With 1500 s the end would need 450 s, which surelyFilm caps at 180 s.
        const double least = isAtAnEnd ? std::max(10.0, 0.3 * longest) : 10;
        // The longest group stays even below 10 s, so a film of short groups does not vanish. The
        // exact comparison holds because longest is a copy of one of these sums.
        return seconds == longest || seconds >= std::min(least, surelyFilm);
    };
    std::vector<HlsSegment> film;
    std::ranges::copy_if(segments, std::back_inserter(film),
                         [&](const HlsSegment& segment) { return isFilm(segment.discontinuity); });
    return film;
}

double maxHlsSegmentDuration(const std::vector<HlsSegment>& segments) {
    double longest = 0;
    for (const HlsSegment& segment : segments)
        longest = std::max(longest, segment.duration);
    return longest;
}

// Gives one file per segment at the same index, on which ListWriter relies. With an empty prefix
// the third is seg_00002.ts.
std::vector<OfflineFile> segmentFiles(const std::vector<HlsSegment>& segments, const QString& prefix) {
    std::vector<OfflineFile> files;
    for (const HlsSegment& segment : segments)
        files.push_back({QStringLiteral("%1seg_%2.ts").arg(prefix).arg(files.size(), 5, 10, QChar('0')),
                         segment.uri, segment.range});
    return files;
}

// Numbers follow the order of first use, so the same segments and prefix give the same names on
// each call.
std::vector<OfflineFile> keyAndMapFiles(const std::vector<HlsSegment>& segments, const QString& prefix) {
    std::vector<OfflineFile> files;
    QSet<QString> known;
    int keys = 0;
    int maps = 0;
    const auto addKey = [&](const std::optional<HlsKey>& key) {
        if (!key || known.contains(key->uri))
            return;
        known.insert(key->uri);
        files.push_back({QStringLiteral("%1key_%2.key").arg(prefix).arg(keys++), key->uri, {}});
    };
    for (const HlsSegment& segment : segments) {
        if (segment.map && !known.contains(idOf(*segment.map))) {
            known.insert(idOf(*segment.map));
            files.push_back({QStringLiteral("%1map_%2.mp4").arg(prefix).arg(maps++), segment.map->uri,
                             segment.map->range});
            // Perhaps no segment uses this key, yet the map cannot be read without it.
            addKey(segment.map->key);
        }
        addKey(segment.key);
    }
    return files;
}

QString buildLocalHlsPlaylist(const std::vector<HlsSegment>& segments, const QString& prefix,
                              const QString& folder, double targetDuration) {
    return ListWriter(segments, prefix, folder).write(targetDuration);
}

QString buildLocalHlsMaster(const QString& pictureList, const QString& soundList) {
    return QStringLiteral("#EXTM3U\n"
                          "#EXT-X-MEDIA:TYPE=AUDIO,GROUP-ID=\"sound\",NAME=\"sound\",DEFAULT=YES,"
                          "AUTOSELECT=YES,URI=\"%2\"\n"
                          "#EXT-X-STREAM-INF:BANDWIDTH=1,AUDIO=\"sound\"\n%1\n")
        .arg(pictureList, soundList);
}

QByteArray hlsFingerprint(const std::vector<HlsSegment>& segments) {
    const auto placeOf = [](const HlsSegment& segment) {
        const HlsRange range = segment.range.value_or(HlsRange());
        // The range counts because segments may be parts of one file.
        return QStringLiteral("%1 %2 %3").arg(range.start).arg(range.length).arg(QUrl(segment.uri).path());
    };
    QSet<QString> places;
    for (const HlsSegment& segment : segments)
        places.insert(placeOf(segment));
    // Two segments that differ only in their query share a place, which makes the set smaller than
    // the list. Then whole addresses are hashed, for all segments alike.
    const bool hasOwnPlaces = places.size() == qsizetype(segments.size());
    QCryptographicHash hash(QCryptographicHash::Sha256);
    for (const HlsSegment& segment : segments) {
        const QString name = hasOwnPlaces ? placeOf(segment) : segment.uri;
        hash.addData(QStringLiteral("%1 %2\n").arg(segment.duration).arg(name).toUtf8());
    }
    return hash.result().toHex();
}

QString withWholePaths(const QString& list, const QString& folder) {
    static const QRegularExpression link(R"x(URI="([^"]+)")x");
    QStringList lines = list.split('\n');
    for (QString& line : lines) {
        const QString text = line.trimmed();
        // A line that is neither empty nor begins with "#" is itself a reference; in the others
        // only the first URI attribute is one.
        if (!text.isEmpty() && !text.startsWith('#'))
            line = wholePath(text, folder);
        else if (const auto match = link.match(line); match.hasMatch())
            line.replace(match.capturedStart(1), match.capturedLength(1),
                         wholePath(match.captured(1), folder));
    }
    return lines.join('\n');
}

void normalizeLocalPlaylist(const QString& file) {
    if (!file.endsWith(".m3u8", Qt::CaseInsensitive))
        return;
    try {
        QFile source(file);
        // Ends in the log line below. Exceptions other than Failure go on to the caller.
        if (!source.open(QIODevice::ReadOnly))
            throw Failure(source.errorString());
        const QString text = QString::fromUtf8(source.readAll());
        const QString mended = withWholePaths(text, QFileInfo(file).path());
        // A list that needs no change is not written again.
        if (mended != text)
            saveFile(file, mended.toUtf8());
    } catch (const Failure& error) {
        logLine("DownloadManager: failed to normalize local playlist: " + error.message());
    }
}
