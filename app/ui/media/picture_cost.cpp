#include "app/ui/media/picture_cost.h"

#include "platform/async/failure.h"

#include <QImageReader>
#include <QPixelFormat>
#include <QtEndian>

namespace {

/// Enough for 26 million pixels, and for 50 of a picture that somebody wants to see.
constexpr double mostBytes = 312e6;
constexpr double mostBytesOfWanted = 600e6;
/// Larger than what cameras take, and slow even where it is read in parts.
constexpr double largestPhoto = 200e6;
/// Those that grow finer while they load come in about ten turns, and each takes its time.
constexpr int mostTurns = 100;

constexpr char pngStart[] = "\x89PNG\r\n";
constexpr char jpegStart[] = "\xFF\xD8\xFF";

int byteAt(const QByteArray& bytes, qsizetype at) { return at < bytes.size() ? uchar(bytes[at]) : 0; }

/// What a JPEG says around its picture.
struct JpegMarks {
    /// Its colours when none is refined later, else 0; and those that the first turn brings.
    int colours = 0;
    int coloursAtOnce = 0;
    int turns = 0;
    bool hasEnd = false;
};

/// Passes over what the library passes over, or the two would see different pictures.
JpegMarks jpegMarks(const QByteArray& file) {
    JpegMarks marks;
    for (qsizetype at = 2; !marks.hasEnd && (at = file.indexOf('\xFF', at) + 1) > 0;) {
        const int mark = byteAt(file, at);
        const bool standsAlone = mark <= 0x01 || (mark >= 0xD0 && mark <= 0xD7) || mark == 0xFF;
        if (standsAlone)
            continue;
        if (marks.turns == 0 && (mark == 0xC0 || mark == 0xC1))
            marks.colours = byteAt(file, at + 8);
        else if (mark == 0xDA && ++marks.turns == 1)
            marks.coloursAtOnce = byteAt(file, at + 3);
        marks.hasEnd = mark == 0xD9;
        at += 1 + (byteAt(file, at + 1) << 8 | byteAt(file, at + 2));
    }
    return marks;
}

/// Of a GIF the reader itself only names the size of the first frame, and of a BMP that begins at its top a
/// height below zero.
QSize sizeToRead(const QImageReader& reader, const QByteArray& file) {
    const auto number = [&file](qsizetype at) { return byteAt(file, at) | byteAt(file, at + 1) << 8; };
    const QSize size = reader.size();
    return file.startsWith("GIF8") ? QSize(number(6), number(8)).expandedTo(size)
                                   : QSize(size.width(), std::abs(size.height()));
}

} // namespace

QByteArray pictureFormat(const QByteArray& file, PictureWish wish) {
    if (file.startsWith(pngStart))
        return "png";
    if (file.startsWith(jpegStart))
        return "jpeg";
    if (file.startsWith("RIFF") && file.mid(8, 4) == "WEBP")
        return "webp";
    if (file.startsWith("GIF8"))
        return "gif";
    if (file.startsWith("BM"))
        return "bmp";
    // What scanners make, in somebody's own drive.
    const bool isTiff = file.startsWith(QByteArray("II*\0", 4)) || file.startsWith(QByteArray("MM\0*", 4));
    return isTiff && wish != PictureWish::none ? "tiff" : QByteArray();
}

int longestSideOfPhoto(const QByteArray& file, PictureWish wish) {
    switch (wish) {
    case PictureWish::none:
        // Phones take HEICs of 5712 by 4284 pixels, at 7 bytes each; a made-up one takes up to 16, or half a
        // gigabyte for a moment. Of an AVIF it is 25.
        return file.contains("av01") ? 3072 : 5760;
    case PictureWish::opened:
        return 8192;
    case PictureWish::ownFile:
        return 16'384;
    }
    return 0;
}

QByteArray onlyWhatIsShown(const QByteArray& file) {
    if (!file.startsWith(pngStart))
        return file;
    constexpr qsizetype head = 8;
    QByteArray shown = file.left(head);
    for (qsizetype at = head; at + head <= file.size();) {
        const qsizetype length = head + 4 + qsizetype(qFromBigEndian<quint32>(file.constData() + at));
        // Parts that no reader may leave out begin with a capital.
        const QByteArray part = file.mid(at, length);
        if (part[4] < 'a' || part.mid(4, 4) == "tRNS")
            shown += part;
        at += length;
    }
    return shown;
}

bool isCutShort(const QByteArray& file) {
    if (file.startsWith(pngStart))
        return !file.contains("IEND");
    return file.startsWith(jpegStart) && !jpegMarks(file).hasEnd;
}

void PictureCost::check(PictureWish wish, bool isAnimation) const {
    if (size.isEmpty())
        throw Failure(QStringLiteral("无法读取图片，文件可能已损坏"));
    const bool isReadWhole = isAnimation || !isReadInParts;
    if (takesForEver || (isReadWhole && bytes > (wish == PictureWish::none ? mostBytes : mostBytesOfWanted)))
        throw Failure(QStringLiteral("图片太大"));
}

PictureCost pictureCost(const QImageReader& reader, const QByteArray& file) {
    PictureCost cost{.size = sizeToRead(reader, file)};
    const double area = double(cost.size.width()) * cost.size.height();
    const int bits = QImage::toPixelFormat(reader.imageFormat()).bitsPerPixel();
    // Measured, with the copies that are made while it is unpacked and made smaller.
    cost.bytes = area * (bits == 1 || bits == 8 ? 8 : std::max(12, bits / 4));
    cost.takesForEver = area > largestPhoto;
    if (file.startsWith(jpegStart)) {
        // What comes in several turns, each finer than the last or in another colour, is kept as a whole
        // until the last one.
        const JpegMarks marks = jpegMarks(file);
        cost.isReadInParts = marks.colours > 0 && marks.coloursAtOnce == marks.colours;
        cost.takesForEver |= marks.turns > mostTurns;
    } else if (file.startsWith(pngStart)) {
        constexpr int interlacing = 28;
        cost.isReadInParts = bits == 32 && byteAt(file, interlacing) == 0;
    }
    return cost;
}
