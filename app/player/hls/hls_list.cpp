#include "app/player/hls/hls_list.h"

#include "app/player/hls/hls_playlist.h"
#include "platform/text/local_path.h"
#include "platform/text/url_text.h"

#include <QRegularExpression>

#include <algorithm>
#include <utility>

namespace {

/// Something is read of every part before the film begins. A list with a border at each segment would take
/// minutes.
constexpr qsizetype mostParts = 50;

class Cutter {
public:
    explicit Cutter(const QString& address)
        : address_(address) {}

    QStringList cut(const QStringList& lines) {
        for (const QString& line : lines)
            take(line);
        finishPart();
        return areAllOnTheWeb_ && parts_.size() <= mostParts ? parts_ : QStringList();
    }

private:
    void take(const QString& line) {
        if (!line.startsWith('#'))
            takeSegment(line);
        else if (line == "#EXT-X-DISCONTINUITY")
            finishPart();
        else if (const auto sequence = hlsTag(line, "MEDIA-SEQUENCE"))
            sequence_ = sequence->toLongLong();
        else if (hlsTag(line, "VERSION") || hlsTag(line, "TARGETDURATION"))
            head_ << line;
        else if (hlsTag(line, "KEY"))
            part_ << (key_ = withWholeAddress(line));
        else if (hlsTag(line, "MAP"))
            part_ << (map_ = withWholeAddress(line));
        else if (const auto range = hlsTag(line, "BYTERANGE"))
            takeRange(*range);
        else if (line.startsWith("#EXTINF"))
            part_ << line;
    }
    void takeSegment(const QString& link) {
        // A film that was downloaded names the files beside its list.
        const QString segment = isLocalFilePath(address_) ? link : resolveUrl(address_, link);
        areAllOnTheWeb_ = areAllOnTheWeb_ && !segment.isEmpty();
        part_ << segment;
        ++segments_;
    }
    /// One without a start follows the one before, which may lie in another part now.
    void takeRange(const QString& range) {
        const qint64 length = range.section('@', 0, 0).toLongLong();
        const qint64 start = range.contains('@') ? range.section('@', 1).toLongLong() : nextByte_;
        nextByte_ = start + length;
        part_ << QStringLiteral("#EXT-X-BYTERANGE:%1@%2").arg(length).arg(start);
    }
    QString withWholeAddress(QString line) {
        static const QRegularExpression link(R"x(URI="([^"]*)")x");
        if (isLocalFilePath(address_))
            return line;
        const auto match = link.match(line);
        // The player also takes an address without quotation marks, and the last of several.
        areAllOnTheWeb_ = areAllOnTheWeb_ && line.count("URI=") == qsizetype(match.hasMatch());
        if (!match.hasMatch())
            return line;
        const QString whole = resolveUrl(address_, match.captured(1));
        areAllOnTheWeb_ = areAllOnTheWeb_ && !whole.isEmpty();
        return line.replace(match.capturedStart(1), match.capturedLength(1), whole);
    }
    void finishPart() {
        if (segments_ == 0)
            return;
        // Where no other start is given, segments are decrypted with their numbers.
        const QStringList start = QStringList("#EXTM3U") + head_ +
                                  QStringList("#EXT-X-MEDIA-SEQUENCE:" + QString::number(sequence_));
        parts_ << (start + part_ + QStringList("#EXT-X-ENDLIST")).join('\n') + '\n';
        sequence_ += std::exchange(segments_, 0);
        part_ = {key_, map_};
        part_.removeAll(QString());
    }

    QString address_;
    QStringList parts_;
    QStringList head_;
    QStringList part_;
    /// These hold until there are others.
    QString key_;
    QString map_;
    qint64 sequence_ = 0;
    qint64 segments_ = 0;
    qint64 nextByte_ = 0;
    bool areAllOnTheWeb_ = true;
};

} // namespace

QStringList partsBetweenBorders(const QString& list, const QString& address) {
    const QStringList lines = hlsLines(list);
    return lines.contains("#EXT-X-ENDLIST") ? Cutter(address).cut(lines) : QStringList();
}
