#include "app/ui/media/picture_decoder.h"

#include "platform/async/failure.h"
#include "platform/heif/heif_picture.h"

#include <QBuffer>
#include <QFileInfo>
#include <QImageReader>
#include <QPainter>
#include <QPainterPath>

namespace {

/// Beyond this many pixels a side, graphics cards refuse a texture.
constexpr QSize mostPixels{8192, 8192};
constexpr qint64 mostFileBytes = 100 << 20;

/// Without a name, every library for pictures that the system has is loaded and asked.
const char* commonFormat(const QByteArray& bytes) {
    if (bytes.startsWith("\x89PNG\r\n"))
        return "png";
    if (bytes.startsWith("\xFF\xD8\xFF"))
        return "jpeg";
    if (bytes.startsWith("RIFF") && bytes.mid(8, 4) == "WEBP")
        return "webp";
    return bytes.startsWith("GIF8") ? "gif" : nullptr;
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
    return scaled;
}

QImage readPicture(const QByteArray& bytes, const PictureShape& shape) {
    if (isHeifPicture(bytes)) {
        const QImage picture = readHeifPicture(bytes);
        if (picture.isNull())
            throw Failure(QStringLiteral("无法读取图片"));
        return picture.scaled(sizeFor(picture.size(), shape), Qt::IgnoreAspectRatio,
                              Qt::SmoothTransformation);
    }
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
    const QSize full = isTurned ? reader.size().transposed() : reader.size();
    const QSize scaled = sizeFor(full, shape);
    if (!scaled.isEmpty())
        reader.setScaledSize(isTurned ? scaled.transposed() : scaled);

    QImage picture = reader.read();
    if (picture.isNull())
        throw Failure(QStringLiteral("无法读取图片: ") + reader.errorString());
    return picture;
}

} // namespace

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

QImage decodePicture(const QByteArray& bytes, const PictureShape& shape) {
    QImage picture = readPicture(bytes, shape);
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
