#include "app/danmaku/flying_text.h"

#include <QFontMetricsF>
#include <QPainter>
#include <QPainterPath>

#include <algorithm>
#include <cmath>

namespace {

/// Every graphics card takes textures of this width.
constexpr int sheetWidth = 2048;

double marginOf(const TextLook& look) { return std::ceil(look.stroke) + (look.hasFrame ? 4 : 2); }

bool isDark(const QColor& colour) {
    return 0.299 * colour.redF() + 0.587 * colour.greenF() + 0.114 * colour.blueF() < 0.3;
}

void drawText(QPainter& painter, const FlyingText& text, const QFont& font, const TextLook& look,
              QPointF baseline, QRectF frame) {
    const QColor surround = isDark(text.colour) ? Qt::white : Qt::black;
    painter.setFont(font);
    if (look.stroke > 0) {
        // Emojis have no outline to be drawn around; they are readable by themselves.
        QPainterPath outline;
        outline.addText(baseline, font, text.text);
        QColor line = surround;
        line.setAlphaF(0.75f);
        painter.strokePath(outline, QPen(line, 2 * look.stroke, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    }
    if (look.hasShadow)
        for (const auto& [distance, opacity] : {std::pair(2.0, 0.25f), std::pair(1.0, 0.75f)}) {
            QColor shadow = surround;
            shadow.setAlphaF(opacity);
            painter.setPen(shadow);
            painter.drawText(baseline + QPointF(distance, distance), text.text);
        }
    painter.setPen(text.colour);
    painter.drawText(baseline, text.text);
    if (look.hasFrame) {
        painter.setPen(QPen(text.colour, 1));
        painter.drawRoundedRect(frame.adjusted(1, 1, -1, -1), 4, 4);
    }
}

} // namespace

QFont flyingFont(const QFont& base, double size) {
    QFont font = base;
    font.setPixelSize(std::max(1, int(std::lround(size))));
    font.setWeight(QFont::Medium);
    return font;
}

TextSheet drawTexts(const std::vector<FlyingText>& texts, const QFont& font, const TextLook& look,
                    double scale) {
    TextSheet sheet;
    const double margin = marginOf(look);
    const double room = sheetWidth / scale;
    struct Line {
        QFont font;
        QPointF corner;
        double ascent;
    };
    std::vector<Line> lines;
    QPointF pen;
    double rowHeight = 0;
    for (const FlyingText& text : texts) {
        const QFont own = flyingFont(font, text.size);
        const QFontMetricsF metrics(own);
        const double width = std::min(std::ceil(metrics.horizontalAdvance(text.text)) + 2 * margin, room);
        const double height = std::ceil(metrics.height()) + 2 * margin;
        if (pen.x() + width > room) {
            pen = {0, pen.y() + rowHeight};
            rowHeight = 0;
        }
        lines.push_back({own, pen, metrics.ascent()});
        sheet.places.push_back({QRectF(pen * scale, QSizeF(width, height) * scale), {width, height}});
        pen.rx() += width;
        rowHeight = std::max(rowHeight, height);
    }
    const double usedWidth = pen.y() > 0 ? room : pen.x();
    sheet.image = QImage(std::max(1, int(std::ceil(usedWidth * scale))),
                         std::max(1, int(std::ceil((pen.y() + rowHeight) * scale))),
                         QImage::Format_ARGB32_Premultiplied);
    sheet.image.fill(Qt::transparent);
    QPainter painter(&sheet.image);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
    painter.scale(scale, scale);
    for (size_t index = 0; index < texts.size(); ++index) {
        const Line& line = lines[index];
        const QRectF frame(line.corner, sheet.places[index].size);
        painter.setClipRect(frame);
        drawText(painter, texts[index], line.font, look,
                 line.corner + QPointF(margin, margin + line.ascent), frame);
    }
    return sheet;
}
