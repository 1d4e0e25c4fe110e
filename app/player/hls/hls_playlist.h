#pragma once

#include <QStringList>

#include <optional>
#include <vector>

/// What the lists of a film in HLS say. `address` is where a list was found; the addresses in it come out
/// whole, and empty where they do not lead to the web. A list on this machine names files, which stay as they
/// are.

/// Some bytes of a file.
struct HlsRange {
    qint64 start = 0;
    qint64 length = 0;

    bool operator==(const HlsRange&) const = default;
};

struct HlsKey {
    QString method;
    QString uri;
    /// "0x…". Where a list gives none, a segment is decrypted with its number, which is written out here: it
    /// gets lost when segments are left out.
    QString iv;

    bool operator==(const HlsKey&) const = default;
};

/// What a player reads before the segments that follow.
struct HlsMap {
    QString uri;
    std::optional<HlsRange> range;
    std::optional<HlsKey> key;

    bool operator==(const HlsMap&) const = default;
};

struct HlsSegment {
    double duration = 0;
    QString uri;
    /// How many borders lie before it: films that were put into the film begin and end with one.
    int discontinuity = 0;
    std::optional<HlsKey> key;
    std::optional<HlsMap> map;
    std::optional<HlsRange> range;
};

struct HlsMediaPlaylist {
    std::vector<HlsSegment> segments;
    double targetDuration = 0;
    /// False for a live stream, which goes on.
    bool isComplete = false;
};

/// A sound or subtitles that go with the picture of a variant.
struct HlsRendition {
    QString name;
    QString language;
    /// Empty where it lies in the picture's segments.
    QString uri;
    bool isDefault = false;
    /// Subtitles that say only what is foreign to the film itself.
    bool isForced = false;
};

struct HlsVariant {
    qint64 bandwidth = 0;
    QString uri;
    /// Where its sound lies when that has a list of its own.
    QString soundUri;
    std::vector<HlsRendition> sounds;
    std::vector<HlsRendition> subtitles;
};

/// The lines that say something. None when the text is no list at all.
QStringList hlsLines(const QString& list);
/// What stands after "#EXT-X-NAME:" when the line has this name.
std::optional<QString> hlsTag(const QString& line, const char* name);

/// A list of lists, one for each quality.
bool isHlsMaster(const QString& list);
std::vector<HlsVariant> parseHlsMasterPlaylist(const QString& list, const QString& address);
/// The best one. Fails when there is none.
HlsVariant pickHlsVariant(const std::vector<HlsVariant>& variants);

/// Fails where a duration is no number.
HlsMediaPlaylist parseHlsMediaPlaylist(const QString& list, const QString& address);
