#include "app/ui/media/qr_picture.h"

#include <QQuickWindow>
#include <QSGImageNode>
#include <qrencode.h>

namespace {
// Readers need four modules of white; the card around it has the others.
constexpr int margin = 2;
} // namespace

QImage QrPicture::codeOf(const QString& content) {
    const QByteArray bytes = content.toUtf8();
    if (bytes.isEmpty())
        return {};
    const std::unique_ptr<QRcode, decltype(&QRcode_free)> code(
        QRcode_encodeData(int(bytes.size()), reinterpret_cast<const uchar*>(bytes.constData()), 0,
                          QR_ECLEVEL_L),
        &QRcode_free);
    if (!code)
        return {};
    const int width = code->width;
    QImage image(width + 2 * margin, width + 2 * margin, QImage::Format_RGB32);
    image.fill(Qt::white);
    for (int y = 0; y < width; ++y)
        for (int x = 0; x < width; ++x)
            if (code->data[y * width + x] & 1)
                image.setPixelColor(x + margin, y + margin, Qt::black);
    return image;
}

QrPicture::QrPicture(QQuickItem* parent)
    : QQuickItem(parent) {
    setFlag(ItemHasContents);
    connect(this, &QrPicture::contentChanged, this, [this] {
        code_ = codeOf(content_);
        isNew_ = true;
        update();
    });
}

void QrPicture::geometryChange(const QRectF& now, const QRectF& before) {
    QQuickItem::geometryChange(now, before);
    update();
}

QSGNode* QrPicture::updatePaintNode(QSGNode* node, UpdatePaintNodeData*) {
    auto* picture = static_cast<QSGImageNode*>(node);
    if (!isThere() || size().isEmpty()) {
        delete picture;
        isNew_ = true;
        return nullptr;
    }
    if (!picture) {
        picture = window()->createImageNode();
        picture->setOwnsTexture(true);
        picture->setFiltering(QSGTexture::Nearest);
        isNew_ = true;
    }
    if (std::exchange(isNew_, false))
        picture->setTexture(window()->createTextureFromImage(code_));
    const double pixels = window()->effectiveDevicePixelRatio();
    const double room = std::min(width(), height());
    const double module = std::max(1.0, std::floor(room * pixels / code_.width())) / pixels;
    const double side = std::min(room, module * code_.width());
    const auto onPixel = [pixels](double place) { return std::floor(place * pixels) / pixels; };
    picture->setRect(onPixel((width() - side) / 2), onPixel((height() - side) / 2), side, side);
    return picture;
}
