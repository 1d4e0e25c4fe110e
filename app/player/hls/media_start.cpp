/*
 * Works out when a piece of media begins, in seconds, and builds an index for an MP4 film that
 * lies in one file. For MP4 the header gives each track's units and shift and the piece gives its
 * time, so startOfMp4 needs both; a transport stream carries its times in its own packets. Input
 * may be cut off or broken: numberAt reads zeros past the end, and the walks over boxes and
 * packets stop or skip instead of failing. Where no time is found the result is empty.
 */
#include "app/player/hls/media_start.h"

#include <QDataStream>
#include <QHash>
#include <QtEndian>

#include <algorithm>
#include <cmath>
#include <functional>

namespace {

// Reads big-endian, at most 8 bytes. The bytes 01 02 read with length 4 give 0x01020000.
quint64 numberAt(QByteArrayView bytes, qsizetype place, int length) {
    quint64 number = 0;
    for (qsizetype index = place; index < place + length; ++index)
        number = number << 8 | (index < bytes.size() ? quint8(bytes[index]) : 0);
    return number;
}

/// An MP4 file is made of boxes, and these of further ones. Calls the function for those at a path like
/// "moov/trak"; the last one may be cut off.
void forEachBox(QByteArrayView bytes, QByteArrayView path, const std::function<void(QByteArrayView)>& take) {
    while (bytes.size() > 8) {
        // A size of 1 says that the real size follows the name in 8 bytes, which makes the head 16
        // bytes long.
        const bool isLong = numberAt(bytes, 0, 4) == 1;
        const qsizetype head = isLong ? 16 : 8;
        const quint64 size = isLong ? numberAt(bytes, 8, 8) : numberAt(bytes, 0, 4);
        // A size smaller than its own head would lead nowhere or loop forever, so the walk ends,
        // also at a size of zero.
        if (size < quint64(head) || bytes.size() < head)
            return;
        // Compared unsigned before the cast, so a huge size cannot turn negative. A box that was
        // cut off ends with the bytes.
        const qsizetype end = qsizetype(std::min(size, quint64(bytes.size())));
        if (bytes.sliced(4, 4) == path.first(4)) {
            const QByteArrayView body = bytes.sliced(head, end - head);
            if (path.size() == 4)
                take(body);
            else
                forEachBox(body, path.sliced(5), take);
        }
        bytes = bytes.sliced(end);
    }
}

/// Some boxes have longer numbers in their second version.
bool isSecondVersion(QByteArrayView box) { return numberAt(box, 0, 1) == 1; }

/// A track may begin with a pause, and pass over what its first picture needs.
double shiftIn(QByteArrayView editList, double trackUnits, double filmUnits) {
    const int length = isSecondVersion(editList) ? 8 : 4;
    double shift = 0;
    for (quint64 edit = 0; edit < numberAt(editList, 4, 4); ++edit) {
        // The entries begin behind 4 bytes of version and flags and 4 of count. Each has a
        // duration, a time and 4 bytes of rate, so 12 bytes or, with long numbers, 20.
        const qsizetype place = 8 + qsizetype(edit) * (2 * length + 4);
        const quint64 time = numberAt(editList, place + length, length);
        const bool isPause = time == (length == 8 ? ~0ULL : 0xFFFFFFFF);
        if (!isPause)
            return shift - double(time) / trackUnits;
        shift += double(numberAt(editList, place, length)) / filmUnits;
    }
    return shift;
}

} // namespace

// Stricter than forEachBox: the boxes must fill the bytes exactly, with plain sizes of 8 or more,
// and one has to be "moov". Empty input is no header.
bool isMp4Header(QByteArrayView bytes) {
    bool hasTracks = false;
    while (!bytes.isEmpty()) {
        const quint64 size = numberAt(bytes, 0, 4);
        if (size < 8 || size > quint64(bytes.size()))
            return false;
        hasTracks = hasTracks || bytes.sliced(4, 4) == "moov";
        bytes = bytes.sliced(qsizetype(size));
    }
    return hasTracks;
}

std::optional<double> startOfMp4(const QByteArray& header, const QByteArray& piece) {
    struct Track {
        double units = 0;
        /// When its own times begin.
        double shift = 0;
    };
    QHash<quint64, Track> tracks;
    const auto numberBehindDates = [](QByteArrayView box) {
        // Version and flags take 4 bytes and the two dates 4 or 8 each, so what follows is at 12
        // or 20. That is the units in mvhd and mdhd, and the track's id in tkhd.
        return double(numberAt(box, isSecondVersion(box) ? 20 : 12, 4));
    };
    double filmUnits = 0;
    // The film's units have to be known before the tracks, and a track's units before its edit
    // list, because shiftIn divides by both. Separate walks ensure this whatever the order in the
    // file.
    forEachBox(header, "moov/mvhd", [&](QByteArrayView box) { filmUnits = numberBehindDates(box); });
    forEachBox(header, "moov/trak", [&](QByteArrayView box) {
        quint64 id = 0;
        Track track;
        forEachBox(box, "tkhd", [&](QByteArrayView head) { id = quint64(numberBehindDates(head)); });
        forEachBox(box, "mdia/mdhd", [&](QByteArrayView head) { track.units = numberBehindDates(head); });
        forEachBox(box, "edts/elst",
                   [&](QByteArrayView list) { track.shift = shiftIn(list, track.units, filmUnits); });
        tracks[id] = track;
    });
    std::optional<double> start;
    forEachBox(piece, "moof/traf", [&](QByteArrayView box) {
        Track track;
        // An id that the header does not know gives a track with zero units, whose time is ignored
        // below.
        forEachBox(box, "tfhd", [&](QByteArrayView head) { track = tracks.value(numberAt(head, 4, 4)); });
        forEachBox(box, "tfdt", [&](QByteArrayView time) {
            const double units = double(numberAt(time, 4, isSecondVersion(time) ? 8 : 4));
            const double seconds = units / track.units + track.shift;
            if (track.units > 0)
                start = std::max(0.0, std::min(start.value_or(seconds), seconds));
        });
    });
    // A pause divided by film units of zero makes the start infinite, which is no answer.
    return start && std::isfinite(*start) ? start : std::nullopt;
}

// Needs at least one piece, a range in each, pieces that follow one another without gaps, and a
// start that is not negative.
QByteArray mp4Index(const QByteArray& header, double start, const std::vector<HlsSegment>& pieces,
                    qint64 lead) {
    constexpr quint32 units = 1'000'000;
    constexpr quint32 beginsWithPicture = 0x90000000;
    quint32 track = 0;
    forEachBox(header, "moov/trak/tkhd", [&track](QByteArrayView box) {
        // Keeps the first id that is not zero.
        track = track ? track : quint32(numberAt(box, isSecondVersion(box) ? 20 : 12, 4));
    });
    QByteArray box;
    // QDataStream writes big-endian unless told otherwise, which is the order MP4 needs.
    QDataStream stream(&box, QIODevice::WriteOnly);
    // Its size and name, and its second version, which has long numbers.
    stream << quint32(40 + 12 * pieces.size()) << quint32(0x73696478) << quint32(1 << 24);
    stream << track << units << quint64(start * units) << quint64(pieces.front().range->start + lead);
    stream << quint32(pieces.size());
    for (const HlsSegment& piece : pieces) {
        const bool isLast = &piece == &pieces.back();
        // Each entry reaches from one piece's lead to the next one's, so only the last is shorter.
        // Pieces of 500 bytes at 1000 and 400 at 1500 with a lead of 24 start at 1024, and the
        // sizes 500 and 376 end at 1900.
        stream << quint32(piece.range->length - (isLast ? lead : 0)) << quint32(piece.duration * units)
               << beginsWithPicture;
    }
    return box;
}

qint64 leadOfMp4(QByteArrayView piece) {
    qsizetype place = 0;
    while (place + 8 <= piece.size() && piece.sliced(place + 4, 4) != "moof")
        place += qsizetype(std::max<quint64>(8, numberAt(piece, place, 4)));
    // The bytes before the first "moof", such as 24 behind a box of that size; zero also when
    // there is none.
    return place + 8 <= piece.size() ? place : 0;
}

std::optional<double> startOfTransportStream(const QByteArray& piece) {
    constexpr qsizetype packetSize = 188;
    constexpr char packetStart = 0x47;
    qsizetype place = 0;
    const auto isPacket = [&](qsizetype at) { return at < piece.size() && piece[at] == packetStart; };
    // Some hosts put a picture before it.
    while (place < piece.size() &&
           !(isPacket(place) && isPacket(place + packetSize) && isPacket(place + 2 * packetSize)))
        ++place;
    QHash<quint64, double> starts;
    for (; place + packetSize <= piece.size(); place += packetSize) {
        const QByteArrayView packet = QByteArrayView(piece).sliced(place, packetSize);
        const bool beginsUnit = packet[1] & 0x40;
        const bool isPadded = packet[3] & 0x20;
        // The padding's length byte does not count itself, hence the 1. A length of 255 points
        // beyond the packet, where numberAt gives zeros and the test for the unit's start fails.
        const qsizetype unit = 4 + (isPadded ? 1 + qsizetype(quint8(packet[4])) : 0);
        // Sound or picture with a time.
        const quint64 stream = numberAt(packet, unit + 3, 1);
        const bool hasTime = numberAt(packet, unit + 7, 1) & 0x80;
        // A unit starts with the bytes 00 00 01. Only the first time of each stream is kept.
        if (!beginsUnit || numberAt(packet, unit, 3) != 1 || stream < 0xBD || !hasTime ||
            starts.contains(stream))
            continue;
        // The 33 bits of the time are spread over 5 bytes with marker bits between them. 21 00 05
        // BF 21 gives 0, 2 and 24,464, together 2 * 32,768 + 24,464 = 90,000, which is one second.
        const quint64 time = numberAt(packet, unit + 9, 5);
        starts[stream] =
            double((time >> 33 & 7) << 30 | (time >> 17 & 0x7FFF) << 15 | (time >> 1 & 0x7FFF)) / 90000;
    }
    // The player library finds no place that lies before the first thing it reads, be it sound or picture.
    const auto last = std::max_element(starts.begin(), starts.end());
    return last == starts.end() ? std::nullopt : std::optional(*last);
}
