#include "app/ui/media/picture_decoder.h"

#include "platform/async/failure.h"
#include "platform/heif/heif_picture.h"

#include <QBuffer>
#include <QFileInfo>
#include <QImageReader>
#include <QPainter>
#include <QPainterPath>
#include <QThreadPool>

namespace {

/// Beyond this many pixels a side, graphics cards refuse a texture.
constexpr QSize mostPixels{8192, 8192};
/// And this is as much memory as one picture may take, in pixels.
constexpr double mostArea = 32e6;
/// A stranger's small file may claim to be huge, and some can only be read whole: beyond what cameras take,
/// only for who has asked for this very picture.
constexpr double mostAreaReadWhole = 26e6;
constexpr int mostMegabytesToRead = 512;
constexpr qint64 mostAreaOfPhotos = 200'000'000;
/// From here on they are read one at a time.
constexpr double largeArea = 4e6;
constexpr qint64 mostFileBytes = 100 << 20;

constexpr char pngStart[] = "\x89PNG\r\n";
constexpr char jpegStart[] = "\xFF\xD8\xFF";

/// Without a name, every library for pictures that the system has is loaded and asked.
const char* commonFormat(const QByteArray& bytes) {
    if (bytes.startsWith(pngStart))
        return "png";
    if (bytes.startsWith(jpegStart))
        return "jpeg";
    if (bytes.startsWith("RIFF") && bytes.mid(8, 4) == "WEBP")
        return "webp";
    return bytes.startsWith("GIF8") ? "gif" : nullptr;
}

double areaOf(const QSize& size) { return double(size.width()) * size.height(); }

int byteAt(const QByteArray& bytes, qsizetype at) { return at < bytes.size() ? uchar(bytes[at]) : 0; }

/// What a JPEG says before its picture.
struct JpegHead {
    /// Its colours when none is refined later, else 0.
    int colours = 0;
    /// Where the first turn of the picture begins.
    qsizetype end = 2;
};

JpegHead jpegHead(const QByteArray& bytes) {
    JpegHead head;
    qsizetype& at = head.end;
    while (byteAt(bytes, at) == 0xFF && byteAt(bytes, at + 1) != 0xDA) {
        const int mark = byteAt(bytes, at + 1);
        if (mark == 0xC0 || mark == 0xC1)
            head.colours = byteAt(bytes, at + 9);
        at += mark == 0xFF ? 1 : 2 + (byteAt(bytes, at + 2) << 8 | byteAt(bytes, at + 3));
    }
    return head;
}

/// Whether the reader can make it smaller while it reads. What comes in several turns, each finer than the
/// last or in another colour, is kept as a whole until the last one.
bool isReadInParts(const QByteArray& bytes, const QByteArray& format) {
    if (format == "jpeg") {
        const JpegHead head = jpegHead(bytes);
        return head.colours > 0 && byteAt(bytes, head.end + 4) == head.colours;
    }
    constexpr int interlacing = 28;
    return format == "png" && bytes.size() > interlacing && bytes[interlacing] == 0;
}

QImage withRoundCorners(const QImage& picture, double radius) {
    QImage rounded(picture.size(), QImage::Format_ARGB32_Premultiplied);
    rounded.fill(Qt::transparent);
    QPainter painter(&rounded);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(picture);
    painter.drawRoundedRect(rounded.rect(), radius, radius);
    return rounded;
}

/// How large a picture of this size is read for its place.
QSize sizeFor(const QSize& full, const PictureShape& shape) {
    const QSize room = shape.room.isEmpty() ? full : shape.room;
    QSize scaled = full.scaled(room, shape.isCropped ? Qt::KeepAspectRatioByExpanding : Qt::KeepAspectRatio);
    // Enlarging costs memory and gains nothing, unless the corners are to be smooth.
    if (scaled.width() > full.width() && shape.radius <= 0)
        scaled = full;
    if (scaled.width() > mostPixels.width() || scaled.height() > mostPixels.height())
        scaled.scale(mostPixels, Qt::KeepAspectRatio);
    if (const double area = areaOf(scaled); area > mostArea)
        scaled = (QSizeF(scaled) * std::sqrt(mostArea / area)).toSize();
    return scaled;
}

/// The upper part of a PNG that was cut short; null when nothing of it can be read. Other formats give theirs
/// by themselves.
QImage partOfPng(const QByteArray& bytes) {
    QBuffer buffer;
    buffer.setData(bytes);
    QImageReader reader(&buffer, "png");
    if (!isReadInParts(bytes, "png") || reader.size().isEmpty() || areaOf(reader.size()) > mostArea)
        return {};
    QImage empty(reader.size(), reader.imageFormat());
    empty.fill(Qt::transparent);
    QImage picture = empty;
    reader.read(&picture);
    // In a picture of its own making the reader leaves what the memory held before.
    const bool isOurs = picture.size() == empty.size() && picture.format() == empty.format();
    return isOurs && picture != empty ? picture : QImage();
}

QImage readPicture(const QByteArray& bytes, const PictureShape& shape, bool isAskedFor) {
    if (isHeifPicture(bytes)) {
        const auto turn = turnOfLargePicture();
        const QImage picture =
            readHeifPicture(bytes, isAskedFor ? mostAreaOfPhotos : qint64(mostAreaReadWhole));
        if (picture.isNull())
            throw Failure(QStringLiteral("无法读取图片"));
        return picture.scaled(sizeFor(picture.size(), shape), Qt::IgnoreAspectRatio,
                              Qt::SmoothTransformation);
    }
    static const bool isLimitSet = (QImageReader::setAllocationLimit(mostMegabytesToRead), true);
    Q_UNUSED(isLimitSet)
    QBuffer buffer;
    buffer.setData(bytes);
    QImageReader reader(&buffer);
    reader.setAutoTransform(true);
    const char* format = commonFormat(bytes);
    reader.setFormat(format);
    reader.setAutoDetectImageFormat(!format);
    // These are programs that draw: they open files of this computer and can take for ever.
    if (!format && (reader.format().startsWith("svg") || reader.format() == "pdf"))
        throw Failure(QStringLiteral("无法读取图片"));

    const bool isTurned = reader.transformation() & QImageIOHandler::TransformationRotate90;
    const QSize size = sizeToRead(reader, bytes);
    const QSize full = isTurned ? size.transposed() : size;
    std::unique_lock<std::mutex> turn;
    if (areaOf(full) > largeArea && !isReadInParts(bytes, format)) {
        if (!isAskedFor && areaOf(full) > mostAreaReadWhole)
            throw Failure(QStringLiteral("图片太大"));
        turn = turnOfLargePicture();
    }
    const QSize scaled = sizeFor(full, shape);
    if (!scaled.isEmpty())
        reader.setScaledSize(isTurned ? scaled.transposed() : scaled);

    const QImage picture = reader.read();
    if (!picture.isNull())
        return picture;
    const QImage part = format == QLatin1String("png") ? partOfPng(bytes) : QImage();
    if (part.isNull())
        throw Failure(QStringLiteral("无法读取图片，文件可能已损坏"));
    return part.scaled(sizeFor(part.size(), shape), Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
}

} // namespace

QSize sizeToRead(const QImageReader& reader, const QByteArray& bytes) {
    const auto number = [&bytes](qsizetype at) { return byteAt(bytes, at) | byteAt(bytes, at + 1) << 8; };
    return bytes.startsWith("GIF8") ? QSize(number(6), number(8)).expandedTo(reader.size()) : reader.size();
}

std::unique_lock<std::mutex> turnOfLargePicture() {
    static std::mutex turn;
    std::unique_lock lock(turn, std::try_to_lock);
    if (!lock) {
        // Whoever waits holds up no other work.
        QThreadPool::globalInstance()->releaseThread();
        lock.lock();
        QThreadPool::globalInstance()->reserveThread();
    }
    return lock;
}

QString pictureTooLargeText() { return QStringLiteral("文件太大，请换一张小一点的图片"); }

QByteArray readPictureFile(const QString& path) {
    QFile file(path);
    // A device never ends.
    if (!QFileInfo(path).isFile() || !file.open(QIODevice::ReadOnly))
        throw Failure(QStringLiteral("无法读取图片: ") + file.errorString());
    if (file.size() > mostFileBytes)
        throw Failure(pictureTooLargeText());
    return file.readAll();
}

bool isCutShort(const QByteArray& bytes) {
    if (bytes.startsWith(pngStart))
        return !bytes.contains("IEND");
    if (!bytes.startsWith(jpegStart))
        return false;
    // The mark of its end cannot stand in a picture, but a camera adds a small one before it.
    return bytes.indexOf("\xFF\xD9", jpegHead(bytes).end) < 0;
}

QImage decodePicture(const QByteArray& bytes, const PictureShape& shape, bool isChosen) {
    QImage picture = readPicture(bytes, shape, isChosen || shape.room.isEmpty());
    if (shape.isCropped) {
        const QSize room = shape.room.isEmpty() ? picture.size() : shape.room;
        QRect kept({}, room.scaled(picture.size(), Qt::KeepAspectRatio));
        kept.moveCenter(picture.rect().center());
        picture = picture.copy(kept);
    }
    if (shape.radius > 0)
        return withRoundCorners(picture, shape.radius);
    return picture.convertToFormat(picture.hasAlphaChannel() ? QImage::Format_ARGB32_Premultiplied
                                                             : QImage::Format_RGB32);
}
