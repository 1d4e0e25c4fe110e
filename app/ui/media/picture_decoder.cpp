#include "app/ui/media/picture_decoder.h"

#include "app/ui/media/picture_cost.h"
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
constexpr int mostMegabytesToRead = 512;
/// From here on they are read one at a time.
constexpr double largeArea = 4e6;
constexpr qint64 mostFileBytes = 100 << 20;

double areaOf(const QSize& size) { return double(size.width()) * size.height(); }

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
    // Without a size the reader would unpack all of it.
    return scaled.expandedTo({1, 1});
}

/// The upper part of a PNG that was cut short; null when nothing of it can be read. Other formats give theirs
/// by themselves.
QImage partOfPng(const QByteArray& bytes) {
    QBuffer buffer;
    buffer.setData(bytes);
    QImageReader reader(&buffer, "png");
    if (!pictureCost(reader, bytes).isReadInParts || reader.size().isEmpty() ||
        areaOf(reader.size()) > mostArea)
        return {};
    QImage empty(reader.size(), reader.imageFormat());
    empty.fill(Qt::transparent);
    QImage picture = empty;
    reader.read(&picture);
    // In a picture of its own making the reader leaves what the memory held before.
    const bool isOurs = picture.size() == empty.size() && picture.format() == empty.format();
    return isOurs && picture != empty ? picture : QImage();
}

QImage readPicture(const QByteArray& file, const PictureShape& shape, PictureWish wish) {
    if (isHeifPicture(file)) {
        const auto turn = turnOfLargePicture();
        const QImage picture = readHeifPicture(file, longestSideOfPhoto(file, wish));
        if (picture.isNull())
            throw Failure(QStringLiteral("无法读取图片"));
        return picture.scaled(sizeFor(picture.size(), shape), Qt::IgnoreAspectRatio,
                              Qt::SmoothTransformation);
    }
    static const bool isLimitSet = (QImageReader::setAllocationLimit(mostMegabytesToRead), true);
    Q_UNUSED(isLimitSet)
    const QByteArray format = pictureFormat(file, wish);
    if (format.isEmpty())
        throw Failure(QStringLiteral("无法读取图片"));
    const QByteArray bytes = onlyWhatIsShown(file);
    QBuffer buffer;
    buffer.setData(bytes);
    QImageReader reader(&buffer, format);
    reader.setAutoDetectImageFormat(false);
    reader.setAutoTransform(true);
    const PictureCost cost = pictureCost(reader, bytes);
    cost.check(wish);

    const bool isTurned = reader.transformation() & QImageIOHandler::TransformationRotate90;
    const QSize full = isTurned ? cost.size.transposed() : cost.size;
    std::unique_lock<std::mutex> turn;
    if (areaOf(full) > largeArea && !cost.isReadInParts)
        turn = turnOfLargePicture();
    const QSize scaled = sizeFor(full, shape);
    reader.setScaledSize(isTurned ? scaled.transposed() : scaled);

    const QImage picture = reader.read();
    if (!picture.isNull())
        return picture;
    const QImage part = format == "png" ? partOfPng(bytes) : QImage();
    if (part.isNull())
        throw Failure(QStringLiteral("无法读取图片，文件可能已损坏"));
    return part.scaled(sizeFor(part.size(), shape), Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
}

} // namespace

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

QImage decodePicture(const QByteArray& bytes, const PictureShape& shape, bool isChosen) {
    const PictureWish wish = isChosen               ? PictureWish::ownFile
                             : shape.room.isEmpty() ? PictureWish::opened
                                                    : PictureWish::none;
    QImage picture = readPicture(bytes, shape, wish);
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
