/*
 * Paints an emoji with a blurred black copy of its outline beneath it. A change of either property
 * emits changed, which measures the text anew and asks for a repaint. measure and paint share
 * emojiFont and letters, since an item measured for other text would not fit what is drawn.
 */
#include "app/ui/room/emoji_picture.h"

#include "app/ui/text/emojis.h"

#include <QFontMetricsF>
#include <QPainter>

#include <cmath>

namespace {

constexpr int blur = 4;
constexpr int drop = 1;
constexpr double darkness = 0.38;

QFont emojiFont(int size) {
    // Some emojis have a plain drawing in text fonts as well.
    QFont font(Emojis::fontFamily());
    font.setPixelSize(size);
    return font;
}

/// The same outline in black.
QImage silhouette(QImage picture) {
    QPainter painter(&picture);
    // SourceIn keeps the alpha of the letters and takes the colour of the fill, so soft edges stay
    // soft.
    painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
    painter.fillRect(picture.rect(), Qt::black);
    return picture;
}

} // namespace

EmojiPicture::EmojiPicture(QQuickItem* parent)
    : QQuickPaintedItem(parent) {
    connect(this, &EmojiPicture::changed, this, &EmojiPicture::measure);
}

QString EmojiPicture::letters() const { return Emojis::whole(emoji_.left(40)); }

void EmojiPicture::measure() {
    const QFontMetricsF metrics(emojiFont(size_));
    setImplicitSize(std::ceil(metrics.horizontalAdvance(letters())) + 2 * blur,
                    std::ceil(metrics.height()) + 2 * blur);
    update();
}

void EmojiPicture::paint(QPainter* painter) {
    const double scale = painter->device()->devicePixelRatioF() * painter->transform().m11();
    // The picture is made in device pixels, so it stays sharp on scaled screens.
    QImage picture((size() * scale).toSize(), QImage::Format_ARGB32_Premultiplied);
    picture.setDevicePixelRatio(scale);
    picture.fill(Qt::transparent);
    {
        QPainter drawing(&picture);
        drawing.setFont(emojiFont(size_));
        drawing.drawText(boundingRect(), Qt::AlignCenter, letters());
    }
    const QImage shadow = silhouette(picture);
    double sum = 0;
    const auto weight = [](int x, int y) { return std::exp(-(x * x + y * y) / (blur * blur / 2.0)); };
    for (int x = -blur; x <= blur; ++x)
        for (int y = -blur; y <= blur; ++y)
            sum += weight(x, y);
    for (int x = -blur; x <= blur; ++x)
        for (int y = -blur; y <= blur; ++y) {
            // Divided by sum, the opacities of the 81 copies add up to 0.38; laid over each other,
            // they darken slightly less.
            painter->setOpacity(darkness * weight(x, y) / sum);
            painter->drawImage(QPointF(x, y + drop), shadow);
        }
    painter->setOpacity(1);
    painter->drawImage(QPointF(), picture);
}
