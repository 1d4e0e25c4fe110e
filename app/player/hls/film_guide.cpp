#include "app/player/hls/film_guide.h"

#include "app/player/hls/hls_list.h"
#include "app/player/hls/hls_playlist.h"
#include "app/player/hls/media_start.h"
#include "platform/async/in_parallel.h"
#include "platform/text/local_path.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QFile>
#include <QUuid>

namespace {

/// Where the times of a segment stand.
constexpr qint64 enoughBytes = 64 * 1024;
constexpr qint64 mostListBytes = 8 << 20;
constexpr qint64 mostHeaderBytes = 1 << 20;

/// What lies between two borders.
struct FilmPart {
    /// A list of its own.
    QString list;
    HlsMediaPlaylist picture;
    /// Empty where it lies in the picture's segments.
    HlsMediaPlaylist sound;
    std::optional<double> start;
    /// What their segments share where these are in MP4.
    QByteArray pictureHeader, soundHeader;
};

/// Reads lists and segments with what their host is to know.
class HlsReader {
public:
    HlsReader(HttpClient* http, QString address, HttpHeaders headers)
        : http_(http)
        , address_(std::move(address))
        , headers_(std::move(headers)) {}

    /// The text of a list, and where it came from.
    Task<std::pair<QString, QString>> list(QString address) const {
        const HttpReply reply = co_await whole(address, mostListBytes);
        co_return {QString::fromUtf8(reply.body), reply.url};
    }

    Task<QByteArray> mp4Header(QString address) const {
        const HttpReply reply = co_await whole(address, mostHeaderBytes);
        if (!isMp4Header(reply.body))
            throw Failure(QStringLiteral("片段的开头不是 MP4"));
        co_return reply.body;
    }

    Task<QByteArray> start(QString address, std::optional<HlsRange> range) const {
        const HlsRange part{range ? range->start : 0,
                            range ? std::min(range->length, enoughBytes) : enoughBytes};
        if (isLocalFilePath(address))
            co_return fileStart(address, part.length);
        HttpRequest request = requestTo(address);
        request.headers.set("Range",
                            QStringLiteral("bytes=%1-%2").arg(part.start).arg(part.start + part.length - 1));
        // Some hosts send the whole all the same.
        const auto bytes = std::make_shared<QByteArray>();
        const auto take = [bytes](const HttpReply&, QByteArrayView piece) {
            bytes->append(piece);
            if (bytes->size() > enoughBytes)
                throw Failure(QStringLiteral("enough"));
        };
        long status = 206;
        try {
            const HttpReply reply = co_await http_->receive(std::move(request), take);
            status = reply.status;
        } catch (const Failure&) {
            if (bytes->size() <= enoughBytes)
                throw;
        }
        const bool isWanted = status == 206 || part.start == 0;
        co_return isWanted ? *bytes : QByteArray();
    }

private:
    Task<HttpReply> whole(QString address, qint64 mostBytes) const {
        if (isLocalFilePath(address))
            co_return HttpReply{.body = fileStart(address, mostBytes), .url = address};
        HttpRequest request = requestTo(address);
        request.maxBytes = mostBytes;
        co_return co_await http_->send(std::move(request));
    }
    HttpRequest requestTo(const QString& address) const {
        HttpRequest request{.url = address, .timeout = 5s};
        if (isSameOrigin(address, address_))
            request.headers = headers_;
        else
            for (const char* harmless : {"User-Agent", "Referer", "Origin"})
                if (headers_.contains(harmless))
                    request.headers.set(harmless, headers_.value(harmless));
        return request;
    }
    static QByteArray fileStart(const QString& address, qint64 length) {
        const auto info = localFileForPath(address);
        QFile file(info ? info->filePath() : QString());
        return file.open(QIODevice::ReadOnly) ? file.read(length) : QByteArray();
    }

    HttpClient* http_;
    QString address_;
    HttpHeaders headers_;
};

/// Segments in MP4 that the player can be led through one by one.
bool isPlainMp4(const HlsMediaPlaylist& list) {
    const auto& first = list.segments.front().map;
    return first && !first->key && !first->range &&
           std::ranges::all_of(list.segments, [&first](const HlsSegment& segment) {
               return segment.map == first && !segment.key && !segment.range;
           });
}

Task<std::optional<double>> startOf(std::shared_ptr<const HlsReader> reader, FilmPart part) {
    const HlsSegment first = part.picture.segments.front();
    if (first.key)
        co_return std::nullopt;
    try {
        const Task<QByteArray> piece = reader->start(first.uri, first.range);
        if (!first.map)
            co_return startOfTransportStream(co_await piece);
        QByteArray header = part.pictureHeader;
        if (header.isEmpty())
            header = co_await reader->start(first.map->uri, first.map->range);
        co_return startOfMp4(header, co_await piece);
    } catch (const Failure&) {
        // The player says it better.
        co_return std::nullopt;
    }
}

/// With what only its segments tell.
Task<FilmPart> explore(std::shared_ptr<const HlsReader> reader, FilmPart part) {
    if (isPlainMp4(part.picture)) {
        part.pictureHeader = co_await reader->mp4Header(part.picture.segments.front().map->uri);
        if (!part.sound.segments.empty())
            part.soundHeader = co_await reader->mp4Header(part.sound.segments.front().map->uri);
    }
    part.start = co_await startOf(reader, part);
    co_return part;
}

Task<std::vector<FilmPart>> readParts(std::shared_ptr<const HlsReader> reader, QString address) {
    auto [list, place] = co_await reader->list(address);
    const bool hasMore = hasSeparateTracks(list);
    QStringList sounds;
    QString soundPlace;
    if (isHlsMaster(list)) {
        const HlsVariant variant = pickHlsVariant(parseHlsMasterPlaylist(list, place));
        if (!variant.soundUri.isEmpty()) {
            const auto sound = co_await reader->list(variant.soundUri);
            soundPlace = sound.second;
            sounds = partsBetweenBorders(sound.first, soundPlace);
        }
        const auto picture = co_await reader->list(variant.uri);
        list = picture.first;
        place = picture.second;
    }
    std::vector<FilmPart> parts;
    for (const QString& text : partsBetweenBorders(list, place)) {
        parts.push_back({.list = text, .picture = parseHlsMediaPlaylist(text, place)});
        if (!soundPlace.isEmpty())
            parts.back().sound = parseHlsMediaPlaylist(sounds.value(qsizetype(parts.size()) - 1), soundPlace);
    }
    const bool isSoundCut = soundPlace.isEmpty() || sounds.size() == qsizetype(parts.size());
    const bool isMp4 =
        isSoundCut && std::ranges::all_of(parts, [](const FilmPart& part) {
            return isPlainMp4(part.picture) && (part.sound.segments.empty() || isPlainMp4(part.sound));
        });
    // The player does the rest better by itself.
    if ((hasMore || parts.size() == 1) && !isMp4)
        parts.clear();
    const auto explored = [reader](FilmPart part) { return explore(reader, part); };
    co_return co_await inParallel(8, parts, explored);
}

/// Writes the files for one film.
class GuideWriter {
public:
    explicit GuideWriter(const QString& folder)
        : name_(folder + '/' + QUuid::createUuid().toString(QUuid::Id128)) {}

    QString write(const std::vector<FilmPart>& parts) {
        const bool areStartsKnown =
            std::ranges::all_of(parts, [](const FilmPart& part) { return part.start.has_value(); });
        QString guide = head;
        // The player opens each part when it comes there. For that it has to know their times.
        if (areStartsKnown && parts.size() > 1)
            guide += "!delay_open,media_type=video,codec=h264\n!delay_open,media_type=audio,codec=aac\n";
        for (const FilmPart& part : parts) {
            guide += quoted(writePart(part));
            if (part.start)
                // Just before its start nothing is found.
                guide += QStringLiteral(",start=%1,length=%2")
                             .arg(*part.start + 0.00002, 0, 'f', 6)
                             .arg(lengthOf(part.picture), 0, 'f', 6);
            guide += '\n';
        }
        return save(".edl", guide.toUtf8());
    }

private:
    static constexpr char head[] = "# mpv EDL v0\n";

    QString writePart(const FilmPart& part) {
        if (!part.start || part.pictureHeader.isEmpty())
            return save(".m3u8", part.list.toUtf8());
        QString guide = head + segments(part.picture, part.pictureHeader, *part.start);
        if (!part.soundHeader.isEmpty())
            guide += "!new_stream\n" + segments(part.sound, part.soundHeader, *part.start);
        return save(".edl", guide.toUtf8());
    }
    /// The player goes by the segments' own times, so what lies before the first one is filled. It does not
    /// ask the host for their header: that could say something else by then, such as which files to open.
    QString segments(const HlsMediaPlaylist& list, const QByteArray& header, double start) {
        QString text = "!mp4_dash,init=" + quoted(save(".mp4", header)) + '\n';
        const auto add = [&text](const QString& address, double seconds) {
            text += QStringLiteral("%1,length=%2\n").arg(quoted(address)).arg(seconds, 0, 'f', 6);
        };
        if (start > 0)
            add(list.segments.front().uri, start);
        for (const HlsSegment& segment : list.segments)
            add(segment.uri, segment.duration);
        return text;
    }
    static double lengthOf(const HlsMediaPlaylist& list) {
        double seconds = 0;
        for (const HlsSegment& segment : list.segments)
            seconds += segment.duration;
        return seconds;
    }
    /// With its length in bytes a name may have any letters.
    static QString quoted(const QString& name) {
        return '%' + QString::number(name.toUtf8().size()) + '%' + name;
    }
    QString save(const char* ending, const QByteArray& bytes) {
        const QString name = QStringLiteral("%1-%2%3").arg(name_).arg(files_++).arg(QLatin1String(ending));
        QFile file(name);
        if (!file.open(QIODevice::WriteOnly) || file.write(bytes) != bytes.size() || !file.flush())
            throw Failure(QStringLiteral("无法写入播放列表: ") + file.errorString());
        return name;
    }

    QString name_;
    int files_ = 0;
};

} // namespace

bool mayNeedGuide(const QString& address) { return address.contains(".m3u8", Qt::CaseInsensitive); }

Task<QString> filmGuide(HttpClient* http, QString address, HttpHeaders headers, QString folder) {
    if (!mayNeedGuide(address))
        co_return QString();
    try {
        const auto reader = std::make_shared<const HlsReader>(http, address, headers);
        const std::vector<FilmPart> parts = co_await readParts(reader, address);
        if (parts.size() > 1 || (parts.size() == 1 && parts.front().start))
            co_return GuideWriter(folder).write(parts);
    } catch (const Failure& error) {
        // The player says it better.
        logLine(QStringLiteral("无法预读播放列表: ") + error.message());
    }
    co_return QString();
}
