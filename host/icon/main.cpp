/*
 * Renders an SVG drawing at several sizes and packs the results as PNGs into one ICO file: a
 * header of 6 bytes, an entry of 16 bytes for each size, then the pictures in the same order. The
 * pictures gather in memory while the entries are written, since all entries come before the first
 * picture.
 */
#include <QBuffer>
#include <QDataStream>
#include <QFile>
#include <QImage>
#include <QPainter>
#include <QSvgRenderer>

namespace {
QByteArray drawPng(QSvgRenderer& drawing, int size) {
    QImage image(size, size, QImage::Format_ARGB32);
    // A new QImage starts with undefined pixels, which would show wherever the drawing leaves a
    // gap.
    image.fill(Qt::transparent);
    QPainter painter(&image);
    drawing.render(&painter);
    painter.end();
    QByteArray png;
    QBuffer buffer(&png);
    buffer.open(QIODevice::WriteOnly);
    image.save(&buffer, "PNG");
    return png;
}
} // namespace

/// Draws the program icon in every size that Windows asks for: make_icon drawing.svg icon.ico
int main(int argc, char** argv) {
    QSvgRenderer drawing(QString::fromLocal8Bit(argc == 3 ? argv[1] : ""));
    QFile file(QString::fromLocal8Bit(argc == 3 ? argv[2] : ""));
    if (!drawing.isValid() || !file.open(QIODevice::WriteOnly))
        return 1;
    const int sizes[] = {16, 24, 32, 48, 64, 72, 80, 96, 128, 256};
    constexpr quint16 count = std::size(sizes);
    QDataStream stream(&file);
    stream.setByteOrder(QDataStream::LittleEndian);
    stream << quint16(0) << quint16(1) << count;
    QByteArray pictures;
    for (const int size : sizes) {
        const QByteArray png = drawPng(drawing, size);
        // With ten sizes the first picture starts at 6 + 16 * 10 = 166, the second at 166 plus the
        // first one's length.
        const quint32 offset = 6 + 16 * count + quint32(pictures.size());
        // A side of 256 is written as 0.
        stream << quint8(size) << quint8(size) << quint8(0) << quint8(0) << quint16(1) << quint16(32)
               << quint32(png.size()) << offset;
        pictures += png;
    }
    // The operator << would write the array's length before its bytes.
    stream.writeRawData(pictures.constData(), int(pictures.size()));
    return file.flush() ? 0 : 1;
}
