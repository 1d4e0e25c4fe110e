#include "app/player/hls/hls_list.h"

#include "platform/text/url_text.h"

#include <QRegularExpression>

#include <optional>
#include <utility>

namespace {

/// The player opens every part before it begins. A list with a border at each segment would take minutes.
constexpr qsizetype mostParts = 50;

QStringList linesOf(const QString& list) {
    QStringList lines = list.split('\n', Qt::SkipEmptyParts);
    for (QString& line : lines)
        line = line.trimmed();
    lines.removeAll(QString());
    return lines.value(0).startsWith("#EXTM3U") ? lines : QStringList();
}

/// What stands after "#EXT-X-NAME:" when the line has this name.
std::optional<QString> valueOf(const QString& line, const char* name) {
    const QString start = QStringLiteral("#EXT-X-%1:").arg(QLatin1String(name));
    return line.startsWith(start) ? std::optional(line.mid(start.size())) : std::nullopt;
}

class Cutter {
public:
    explicit Cutter(const QString& address)
        : address_(address) {}

    QStringList cut(const QStringList& lines) {
        for (const QString& line : lines)
            take(line);
        finishPart();
        return areAllOnTheWeb_ && parts_.size() > 1 && parts_.size() <= mostParts ? parts_ : QStringList();
    }

private:
    void take(const QString& line) {
        if (!line.startsWith('#'))
            takeSegment(line);
        else if (line == "#EXT-X-DISCONTINUITY")
            finishPart();
        else if (const auto sequence = valueOf(line, "MEDIA-SEQUENCE"))
            sequence_ = sequence->toLongLong();
        else if (valueOf(line, "VERSION") || valueOf(line, "TARGETDURATION"))
            head_ << line;
        else if (valueOf(line, "KEY"))
            part_ << (key_ = withWholeAddress(line));
        else if (valueOf(line, "MAP"))
            part_ << (map_ = withWholeAddress(line));
        else if (const auto range = valueOf(line, "BYTERANGE"))
            takeRange(*range);
        else if (line.startsWith("#EXTINF"))
            part_ << line;
    }
    void takeSegment(const QString& link) {
        const QString segment = resolveUrl(address_, link);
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
    QString withWholeAddress(QString line) const {
        static const QRegularExpression link(R"x(URI="([^"]*)")x");
        const auto match = link.match(line);
        const QString whole = resolveUrl(address_, match.captured(1));
        return match.hasMatch() && !whole.isEmpty()
                   ? line.replace(match.capturedStart(1), match.capturedLength(1), whole)
                   : line;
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

QString bestVariant(const QString& list, const QString& address) {
    static const QRegularExpression bandwidth(",BANDWIDTH=(\\d+)");
    QString best;
    qint64 most = -1;
    std::optional<qint64> offered;
    for (const QString& line : linesOf(list)) {
        if (const auto media = valueOf(line, "MEDIA"); media && media->contains("URI="))
            return {};
        if (const auto variant = valueOf(line, "STREAM-INF"))
            offered = bandwidth.match(',' + *variant).captured(1).toLongLong();
        else if (!line.startsWith('#') && offered && *offered > most) {
            most = *offered;
            best = line;
        }
    }
    return best.isEmpty() ? QString() : resolveUrl(address, best);
}

QStringList partsBetweenBorders(const QString& list, const QString& address) {
    const QStringList lines = linesOf(list);
    return lines.contains("#EXT-X-ENDLIST") ? Cutter(address).cut(lines) : QStringList();
}
