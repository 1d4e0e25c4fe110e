/*
 * Lets single lines of text fly across the layer at random heights and speeds. spawnRoomBullet
 * tries several places, keeps the one with the most room and makes a sheet of one text for it.
 * flying_ and the sheets share their ids, by which prepare() clears away what has left.
 */
#include "app/danmaku/room_bullet_layer.h"

#include "app/danmaku/danmaku_comment.h"

#include <QFontMetricsF>
#include <QGuiApplication>
#include <QRandomGenerator>

namespace {

constexpr double usualTextSize = 16;
constexpr double margin = 20;
constexpr double leastLines = 5;

constexpr QRgb lightColours[] = {0xFF8A80, 0xFFD180, 0xFFFF8D, 0x80D8FF, 0xA7FFEB,
                                 0xB388FF, 0xFF80AB, 0x69F0AE, 0xFFF59D, 0x90CAF9};

/// Still on its way in, or so near the edge that another one behind it would be one too many.
bool isInTheWay(const FlyingText& bullet, double now, double areaWidth) {
    // Turns the sum for bullet.end in makeFloatingBullet around: a speed of 150 over 8 seconds is
    // 1200, less an area of 1000 leaves a text of 200. That bullet is in the way until it has
    // moved 200 pixels.
    const double textWidth = bullet.speed * (bullet.end - bullet.start) - areaWidth;
    return bullet.speed * (now - bullet.start) < std::max(textWidth, areaWidth / 5);
}

} // namespace

FlyingText makeFloatingBullet(const QString& text, double textSize, double textWidth, const QRectF& area,
                              double now) {
    auto& random = *QRandomGenerator::global();
    FlyingText bullet{.text = text, .size = textSize, .start = now};
    bullet.colour = QColor::fromRgb(lightColours[random.bounded(int(std::size(lightColours)))]);
    bullet.colour.setAlphaF(0.95f);
    const double durationSeconds = 7 + 2 * random.generateDouble();
    // The text's width has no part in the speed, so long lines do not race past short ones. An
    // area of 1000 gives 133 to 171 pixels a second. The end is when the right edge has left on
    // the left.
    bullet.speed = (200 + area.width()) / durationSeconds;
    bullet.end = now + (area.width() + textWidth) / bullet.speed;
    bullet.y = area.y();
    // In a height of 100 with text of 16 the offset is 20 to 64. An area too low for both margins
    // puts the text at its top.
    if (area.height() > 2 * margin + textSize)
        bullet.y += std::round(margin + random.generateDouble() * (area.height() - 2 * margin - textSize));
    return bullet;
}

RoomBulletLayer::RoomBulletLayer() { clock_.start(); }

void RoomBulletLayer::spawnRoomBullet(const QString& text) {
    const QString line = oneLine(text);
    if (line.isEmpty() || !isVisible() || size().isEmpty())
        return;
    const double textSize = fittingTextSize(usualTextSize);
    const double width =
        QFontMetricsF(flyingFont(QGuiApplication::font(), textSize)).horizontalAdvance(line) + 2 * margin;
    QRectF area(0, freeFrom_, this->width(), freeTo_ - freeFrom_);
    // Moves only the upper edge, so the area then reaches from the top of the layer to freeTo_.
    if (area.height() < leastLines * textSize)
        area.setTop(0);
    // Of a few places the one that is farthest from the others.
    FlyingText bullet;
    double distance = 0;
    for (int attempt = 0; attempt < 16; ++attempt) {
        const FlyingText candidate = makeFloatingBullet(line, textSize, width, area, now());
        // With nobody in the way the full height counts, and the first candidate wins.
        double nearest = area.height();
        for (const auto& [id, other] : flying_)
            if (isInTheWay(other, now(), this->width()))
                nearest = std::min(nearest, std::abs(other.y - candidate.y));
        if (nearest > distance) {
            distance = nearest;
            bullet = candidate;
        }
    }
    // Even the best place would overlap another line, so this one is dropped.
    if (distance < textSize)
        return;
    flying_[++count_] = bullet;
    addSheet(count_, {bullet}, {.stroke = 0, .hasShadow = true});
}

void RoomBulletLayer::prepare(double now) {
    // Bullets go first, because the sheets to remove are those whose id is no longer in flying_.
    std::erase_if(flying_, [now](const auto& bullet) { return bullet.second.end < now; });
    removeSheets([&](int id) { return !flying_.contains(id); });
}
