#include "app/player/hls/guide_writer.h"

#include "app/player/hls/media_start.h"

#include <QFile>
#include <QUuid>

#include <algorithm>

namespace {

constexpr char head[] = "# mpv EDL v0\n";
constexpr char lateSound[] = "!delay_open,media_type=audio,codec=aac\n";

/// With its length in bytes a text may have any letters.
QString quoted(const QString& text) { return '%' + QString::number(text.toUtf8().size()) + '%' + text; }

QString nameOf(const HlsRendition& sound) {
    return "!track_meta,title=" + quoted(sound.name) + ",lang=" + quoted(sound.language) + '\n';
}

} // namespace

GuideWriter::GuideWriter(const QString& folder)
    : name_(folder + '/' + QUuid::createUuid().toString(QUuid::Id128)) {}

QString GuideWriter::write(const Film& film) {
    const bool areStartsKnown =
        std::ranges::all_of(film.parts, [](const FilmPart& part) { return part.start.has_value(); });
    QString guide = head;
    const auto add = [&](const std::vector<FilmPart>& parts) {
        for (size_t index = 0; index < parts.size(); ++index) {
            const FilmPart& picture = film.parts[index];
            guide += quoted(writePart(parts[index], picture.start));
            if (picture.start)
                // Just before its start nothing is found.
                guide += QStringLiteral(",start=%1,length=%2")
                             .arg(*picture.start + 0.00002, 0, 'f', 6)
                             .arg(picture.length(), 0, 'f', 6);
            guide += '\n';
        }
    };
    // The player opens each part when it comes there. For that it has to know their times.
    const bool areOpenedLate = areStartsKnown && film.parts.size() > 1;
    if (areOpenedLate)
        guide += "!delay_open,media_type=video,codec=h264\n";
    if (areOpenedLate && film.ownSound)
        guide += lateSound;
    if (film.ownSound && !film.ownSound->name.isEmpty())
        guide += nameOf(*film.ownSound);
    add(film.parts);
    for (const FilmSound& sound : film.sounds) {
        // Nobody waits for a sound that nobody hears. One in a single file would be silent when it is chosen
        // a second time.
        guide += QLatin1String("!new_stream\n") + (sound.parts.front().isOneFile() ? "" : lateSound) +
                 nameOf(sound.about);
        add(sound.parts);
    }
    return save(".edl", guide.toUtf8());
}

QString GuideWriter::writePart(const FilmPart& part, std::optional<double> start) {
    return start && !part.header.isEmpty() ? save(".edl", (head + segments(part, *start)).toUtf8())
                                           : save(".m3u8", part.list.toUtf8());
}

/// The player goes by the segments' own times, so what lies before the first one is filled. It does not ask
/// the host for their header: that could say something else by then, such as which files to open.
QString GuideWriter::segments(const FilmPart& part, double start) {
    const std::vector<HlsSegment>& all = part.playlist.segments;
    const QByteArray header =
        part.isOneFile() ? part.header + mp4Index(part.header, start, all, part.lead) : part.header;
    QString text = "!mp4_dash,init=" + quoted(save(".mp4", header)) + '\n';
    const auto add = [&text](const HlsSegment& segment, double seconds) {
        text += quoted(segment.uri) + ",length=" + QString::number(seconds, 'f', 6) + '\n';
    };
    if (part.isOneFile()) {
        add(all.front(), start + part.length());
        return text;
    }
    if (start > 0)
        add(all.front(), start);
    for (const HlsSegment& segment : all)
        add(segment, segment.duration);
    return text;
}

QString GuideWriter::newFile(const char* ending) {
    return QStringLiteral("%1-%2%3").arg(name_).arg(files_++).arg(QLatin1String(ending));
}

QString GuideWriter::save(const char* ending, const QByteArray& bytes) {
    const QString name = newFile(ending);
    QFile file(name);
    if (!file.open(QIODevice::WriteOnly) || file.write(bytes) != bytes.size() || !file.flush())
        throw Failure(QStringLiteral("无法写入播放列表: ") + file.errorString());
    return name;
}

QString shortMaster(const HlsVariant& variant, const Film& film) {
    // The picture first: the player finds nothing that lies before the first thing it reads.
    QString list = QStringLiteral("#EXTM3U\n#EXT-X-STREAM-INF:BANDWIDTH=%1,AUDIO=\"a\"\n%2\n")
                       .arg(variant.bandwidth)
                       .arg(variant.uri);
    const auto add = [&list](const HlsRendition& sound, const QString& place) {
        // The player hears of the language alone, and a person reads the name.
        list += QStringLiteral(
                    "#EXT-X-MEDIA:TYPE=AUDIO,GROUP-ID=\"a\",NAME=\"%1\",LANGUAGE=\"%1\",DEFAULT=%2%3\n")
                    .arg(sound.name, sound.isDefault ? "YES" : "NO", place);
    };
    if (film.ownSound)
        add(*film.ownSound, {});
    for (const FilmSound& sound : film.sounds)
        add(sound.about, ",URI=\"" + sound.about.uri + '"');
    // Not in a file: the player would then open files for the lists that this one names, too.
    return "lavf://data:application/vnd.apple.mpegurl;base64," +
           QString::fromLatin1(list.toUtf8().toBase64());
}
