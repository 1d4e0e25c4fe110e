/*
 * Turns the text of HLS lists into structs. Both parsers start from hlsLines, which gives trimmed
 * lines or none at all, and use hlsTag and attributesOf to take tags apart. A master list is read
 * in two passes: first the groups of sounds and subtitles, then the variants that refer to them. A
 * media list goes through a MediaReader, which gathers what the tags say in a draft of the next
 * segment and copies that draft at each address line. A malformed duration raises a Failure, while
 * a malformed whole number counts as zero.
 */
#include "app/player/hls/hls_playlist.h"

#include "platform/async/failure.h"
#include "platform/text/local_path.h"
#include "platform/text/url_text.h"

#include <QMap>
#include <QRegularExpression>

#include <algorithm>
#include <cmath>
#include <map>

namespace {

/// More than any film has. Each quality brings all sounds and subtitles of its groups along, so a small list
/// could name more than fits into memory.
constexpr size_t mostInGroup = 50;
// With up to 50 sounds and 50 subtitles each, 1000 variants hold at most 100,000 copied
// renditions.
constexpr size_t mostVariants = 1000;

/// "A=1,B="x,y"" as a map, without the quotation marks.
QMap<QString, QString> attributesOf(const QString& text) {
    // The quoted form is tried first, so a comma between quotation marks does not end a value.
    static const QRegularExpression attribute(R"x(([A-Z0-9-]+)=(?:"([^"]*)"|([^",]*)))x");
    QMap<QString, QString> attributes;
    for (auto found = attribute.globalMatch(text); found.hasNext();) {
        const auto match = found.next();
        // Only one of the two value groups can match and the other is empty, so joining them gives
        // the value. A repeated name keeps its last value.
        attributes.insert(match.captured(1), match.captured(2) + match.captured(3).trimmed());
    }
    return attributes;
}

QString wholeAddress(const QString& link, const QString& address) {
    return isLocalFilePath(address) ? link : resolveUrl(address, link);
}

QString uriOf(const QMap<QString, QString>& attributes, const QString& address) {
    const QString link = attributes.value("URI");
    // An empty link must stay empty: it marks a rendition inside the picture's segments, and
    // resolved it could become the address of the list itself.
    return link.isEmpty() ? QString() : wholeAddress(link, address);
}

double secondsOf(const QString& text) {
    bool isNumber = false;
    const double seconds = text.trimmed().toDouble(&isNumber);
    if (!isNumber || !std::isfinite(seconds) || seconds < 0)
        throw Failure(QStringLiteral("播放列表格式错误: ") + text);
    return seconds;
}

// Serves for one list, since read() moves the result out.
class MediaReader {
public:
    explicit MediaReader(const QString& address)
        : address_(address) {}

    HlsMediaPlaylist read(const QStringList& lines) {
        for (const QString& line : lines)
            take(line);
        list_.isComplete = hasEnd_ || (!isEvent_ && !list_.segments.empty());
        return std::move(list_);
    }

private:
    void take(const QString& line) {
        if (!line.startsWith('#'))
            takeSegment(line);
        else if (line.startsWith("#EXTINF:"))
            next_.duration = secondsOf(line.mid(8).section(',', 0, 0));
        else if (line == "#EXT-X-DISCONTINUITY")
            ++next_.discontinuity;
        else if (line == "#EXT-X-ENDLIST" || line == "#EXT-X-PLAYLIST-TYPE:VOD")
            hasEnd_ = true;
        else if (line == "#EXT-X-PLAYLIST-TYPE:EVENT")
            isEvent_ = true;
        else if (const auto duration = hlsTag(line, "TARGETDURATION"))
            list_.targetDuration = secondsOf(*duration);
        else if (const auto sequence = hlsTag(line, "MEDIA-SEQUENCE"))
            sequence_ = sequence->toLongLong();
        else if (const auto key = hlsTag(line, "KEY"))
            next_.key = keyOf(attributesOf(*key));
        else if (const auto map = hlsTag(line, "MAP"))
            next_.map = mapOf(attributesOf(*map));
        else if (const auto range = hlsTag(line, "BYTERANGE"))
            next_.range = rangeOf(*range, nextByte_);
    }

    void takeSegment(const QString& link) {
        // A copy, because key, map and border count also hold for later segments. Only duration
        // and range belong to one segment and are reset below.
        HlsSegment segment = next_;
        segment.uri = wholeAddress(link, address_);
        // The number goes into the copy alone. In next_ the IV stays empty, so that each segment
        // gets its own: number 10 becomes "0x" and 32 digits that end in "0a".
        if (segment.key && segment.key->iv.isEmpty())
            segment.key->iv = "0x" + QString::number(sequence_, 16).rightJustified(32, '0');
        // A range without a start continues here. After 500 bytes at 1000 the next one begins at
        // 1500; a segment without a range sets this back to zero.
        nextByte_ = segment.range ? segment.range->start + segment.range->length : 0;
        list_.segments.push_back(std::move(segment));
        ++sequence_;
        next_.duration = 0;
        next_.range.reset();
    }

    std::optional<HlsKey> keyOf(const QMap<QString, QString>& attributes) const {
        const QString method = attributes.value("METHOD", "NONE");
        if (method == "NONE")
            return {};
        return HlsKey{method, uriOf(attributes, address_), attributes.value("IV")};
    }
    HlsMap mapOf(const QMap<QString, QString>& attributes) const {
        // The map keeps the key in force at its own line. A KEY tag further down changes the
        // segments but not this map.
        HlsMap map{uriOf(attributes, address_), {}, next_.key};
        if (attributes.contains("BYTERANGE"))
            map.range = rangeOf(attributes["BYTERANGE"], 0);
        return map;
    }
    /// "length@start"; without a start it follows what came before.
    static HlsRange rangeOf(const QString& text, qint64 next) {
        const auto bytes = [](const QString& number) {
            // Both ends are bounded so that start plus length cannot overflow for values a
            // stranger wrote. Text that is no number gives zero.
            return std::clamp(number.toLongLong(), 0LL, 1LL << 40);
        };
        return {text.contains('@') ? bytes(text.section('@', 1)) : next, bytes(text.section('@', 0, 0))};
    }

    QString address_;
    HlsMediaPlaylist list_;
    /// What is known of the next segment.
    HlsSegment next_;
    qint64 sequence_ = 0;
    qint64 nextByte_ = 0;
    bool hasEnd_ = false;
    bool isEvent_ = false;
};

} // namespace

QStringList hlsLines(const QString& list) {
    // The player ends a line at each of these. What it takes for one must not hide in another.
    static const QRegularExpression ends("[\\r\\n\\0]");
    QStringList lines = list.split(ends, Qt::SkipEmptyParts);
    for (QString& line : lines)
        line = line.trimmed();
    // Lines of blanks alone become empty only through trimming, after the split has skipped the
    // empty ones.
    lines.removeAll(QString());
    // value(0) gives an empty string when no line is left, so an empty text is turned down here
    // too.
    return lines.value(0).startsWith("#EXTM3U") ? lines : QStringList();
}

std::optional<QString> hlsTag(const QString& line, const char* name) {
    // The colon belongs to the comparison: without it "MEDIA" would also match
    // "#EXT-X-MEDIA-SEQUENCE:".
    const QString start = QStringLiteral("#EXT-X-%1:").arg(QLatin1String(name));
    return line.startsWith(start) ? std::optional(line.mid(start.size())) : std::nullopt;
}

// Searches the raw text, without regard to lines or to the first line that hlsLines asks for.
bool isHlsMaster(const QString& list) { return list.contains("#EXT-X-STREAM-INF"); }

std::vector<HlsVariant> parseHlsMasterPlaylist(const QString& list, const QString& address) {
    const QStringList lines = hlsLines(list);
    /// By type and name.
    std::map<std::pair<QString, QString>, std::vector<HlsRendition>> groups;
    // All groups are gathered before any variant, because a MEDIA line may stand below the
    // variants that name its group.
    for (const QString& line : lines) {
        const auto media = hlsTag(line, "MEDIA");
        if (!media)
            continue;
        const auto rendition = attributesOf(*media);
        auto& group = groups[{rendition["TYPE"], rendition["GROUP-ID"]}];
        if (group.size() < mostInGroup)
            group.push_back({.name = rendition["NAME"],
                             .language = rendition["LANGUAGE"],
                             .uri = uriOf(rendition, address),
                             .isDefault = rendition["DEFAULT"] == "YES",
                             .isForced = rendition["FORCED"] == "YES"});
    }
    std::vector<HlsVariant> variants;
    for (qsizetype index = 0; index + 1 < lines.size() && variants.size() < mostVariants; ++index) {
        const auto offer = hlsTag(lines[index], "STREAM-INF");
        const QString& link = lines[index + 1];
        // The address has to be on the very next line. An offer followed by another tag is
        // dropped.
        if (!offer || link.startsWith('#'))
            continue;
        const auto variant = attributesOf(*offer);
        // An unknown group is created empty here. The reference outlasts the lookup of the
        // subtitles below, since inserting into a std::map moves no elements.
        const auto& sounds = groups[{"AUDIO", variant["AUDIO"]}];
        // The first one of a group stands for it, unless another one is what people are to hear.
        const auto usual = std::ranges::find(sounds, true, &HlsRendition::isDefault);
        const QString sound = sounds.empty()          ? QString()
                              : usual == sounds.end() ? sounds.front().uri
                                                      : usual->uri;
        variants.push_back({.bandwidth = variant["BANDWIDTH"].toLongLong(),
                            .uri = wholeAddress(link, address),
                            .soundUri = sound,
                            .sounds = sounds,
                            .subtitles = groups[{"SUBTITLES", variant["SUBTITLES"]}]});
    }
    return variants;
}

HlsVariant pickHlsVariant(const std::vector<HlsVariant>& variants) {
    if (variants.empty())
        throw Failure(QStringLiteral("播放列表中没有可用的清晰度"));
    HlsVariant best = variants.front();
    for (const HlsVariant& variant : variants)
        if (variant.bandwidth >= best.bandwidth)
            best = variant;
    return best;
}

HlsMediaPlaylist parseHlsMediaPlaylist(const QString& list, const QString& address) {
    // A text that hlsLines turns down gives a playlist without segments that is not complete.
    return MediaReader(address).read(hlsLines(list));
}
