#include "app/danmaku/room_bullet_layer.h"

#include "app/danmaku/danmaku_comment.h"
#include "app/danmaku/danmaku_layout.h"

#include <QFontMetricsF>
#include <QGuiApplication>
#include <QRandomGenerator>

namespace {

constexpr double textSize = 16;
constexpr double margin = 20;
constexpr double leastHeight = 120;

constexpr QRgb lightColours[] = {0xFF8A80, 0xFFD180, 0xFFFF8D, 0x80D8FF, 0xA7FFEB,
                                 0xB388FF, 0xFF80AB, 0x69F0AE, 0xFFF59D, 0x90CAF9};

} // namespace

FlyingText makeFloatingBullet(const QString& text, const QRectF& area, double now, double textWidth) {
    auto& random = *QRandomGenerator::global();
    FlyingText bullet{.text = text, .size = textSize, .start = now};
    bullet.colour = QColor::fromRgb(lightColours[random.bounded(int(std::size(lightColours)))]);
    bullet.colour.setAlphaF(0.95f);
    const double durationSeconds = 7 + 2 * random.generateDouble();
    bullet.speed = (200 + area.width()) / durationSeconds;
    bullet.end = now + (area.width() + textWidth) / bullet.speed;
    bullet.y = area.y();
    if (area.height() > 2 * margin + textSize)
        bullet.y += std::round(margin + random.generateDouble() * (area.height() - 2 * margin - textSize));
    return bullet;
}

RoomBulletLayer::RoomBulletLayer() { clock_.start(); }

void RoomBulletLayer::spawnRoomBullet(const QString& text) {
    const QString line = oneLine(text);
    if (line.isEmpty() || !isVisible() || size().isEmpty())
        return;
    const double width =
        QFontMetricsF(flyingFont(QGuiApplication::font(), textSize)).horizontalAdvance(line) + 2 * margin;
    QRectF area(0, takenAbove_, this->width(), height() * aboveSubtitles - takenAbove_);
    if (area.height() < leastHeight)
        area.setTop(0);
    const FlyingText bullet = makeFloatingBullet(line, area, now(), width);
    lastEnd_ = std::max(lastEnd_, bullet.end);
    ends_[++count_] = bullet.end;
    addSheet(count_, {bullet}, {.stroke = 0, .hasShadow = true});
}

void RoomBulletLayer::prepare(double now) {
    removeSheets([&](int id) { return ends_[id] < now; });
    std::erase_if(ends_, [now](const auto& bullet) { return bullet.second < now; });
}
