/*
 * Packs many short texts into one transparent picture and notes where each went. drawTexts first
 * measures and places everything in rows, which settles the size of the picture, and only then
 * allocates it and paints piece by piece. Sizes and parts are in logical pixels, sources in the
 * picture's own; the scale leads from one to the other.
 */
#include "app/danmaku/flying_text.h"

#include "app/ui/text/emojis.h"

#include <QFontMetricsF>
#include <QGlyphRun>
#include <QPainter>
#include <QPainterPath>
#include <QRawFont>
#include <QTextLayout>

#include <algorithm>
#include <cmath>

namespace {

/// Every graphics card takes textures of this width.
constexpr int sheetWidth = 2048;

// Room on each side for what reaches beyond the letters. The shadow needs 3.5: one pixel of offset
// and half of its widest pen, 5 / 2. A stroke of 1.5 alone gives 2 + 2 = 4, a shadow without a
// frame 4 + 2 = 6.
double marginOf(const TextLook& look) {
    return std::ceil(std::max(look.stroke, look.hasShadow ? 3.5 : 0)) + (look.hasFrame ? 4 : 2);
}

// Brightness as the eye weighs it. Full blue (0.114) and full red (0.299) are just dark enough for
// a white surround, full green (0.587) gets a black one.
bool isDark(const QColor& colour) {
    return 0.299 * colour.redF() + 0.587 * colour.greenF() + 0.114 * colour.blueF() < 0.3;
}

/// The outlines of its letters. An emoji has none, and Qt loses its colours for good when asked for them.
QPainterPath outlineOf(const QTextLayout& layout) {
    QPainterPath outline;
    for (const QGlyphRun& run : layout.glyphRuns()) {
        const QRawFont font = run.rawFont();
        if (font.familyName().contains(QStringLiteral("Emoji")))
            continue;
        const QList<quint32> glyphs = run.glyphIndexes();
        const QList<QPointF> places = run.positions();
        for (qsizetype index = 0; index < glyphs.size(); ++index)
            outline.addPath(font.pathForGlyph(glyphs[index]).translated(places[index]));
    }
    return outline;
}

void drawText(QPainter& painter, const FlyingText& text, const QFont& font, const TextLook& look,
              QPointF corner, QRectF frame) {
    const QColor surround = isDark(text.colour) ? Qt::white : Qt::black;
    QTextLayout layout(text.text, font);
    layout.setFormats(Emojis::keyFormats(text.text));
    layout.beginLayout();
    // One line takes all characters, so the text is not wrapped at any width.
    layout.createLine().setNumColumns(int(text.text.size()));
    layout.endLayout();
    const auto surroundWith = [&](const QPainterPath& outline, double width, float opacity) {
        QColor line = surround;
        line.setAlphaF(opacity);
        painter.strokePath(outline, QPen(line, width, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    };
    // The pen is centred on the outline, so half of its width lies inside the letters and is
    // covered by the text drawn later. Hence twice the stroke.
    if (look.stroke > 0)
        surroundWith(outlineOf(layout).translated(corner), 2 * look.stroke, 0.75f);
    if (look.hasShadow) {
        const QPainterPath shadow = outlineOf(layout).translated(corner + QPointF(1, 1));
        // Wide and faint first, narrow and strong last: the layers add up to an edge that fades
        // outwards.
        for (const auto& [width, opacity] :
             {std::pair(5.0, 0.15f), std::pair(3.0, 0.35f), std::pair(1.0, 0.8f)})
            surroundWith(shadow, width, opacity);
        painter.fillPath(shadow, surround);
    }
    painter.setPen(text.colour);
    layout.draw(&painter, corner);
    if (look.hasFrame) {
        painter.setPen(QPen(text.colour, 1));
        painter.drawRoundedRect(frame.adjusted(1, 1, -1, -1), 4, 4);
    }
}

} // namespace

QFont flyingFont(const QFont& base, double size) {
    QFont font = base;
    // Qt accepts only pixel sizes above zero.
    font.setPixelSize(std::max(1, int(std::lround(size))));
    font.setWeight(QFont::Bold);
    return font;
}

TextSheet drawTexts(const std::vector<FlyingText>& texts, const QFont& font, const TextLook& look,
                    double scale) {
    TextSheet sheet;
    const double margin = marginOf(look);
    // The width of a row in logical pixels: at a scale of 1.5, 2048 / 1.5 gives 1365.
    const double room = std::floor(sheetWidth / scale);
    QPointF pen;
    double rowHeight = 0;
    for (size_t index = 0; index < texts.size(); ++index) {
        const QFontMetricsF metrics(flyingFont(font, texts[index].size));
        const QSizeF size(std::ceil(metrics.horizontalAdvance(texts[index].text)) + 2 * margin,
                          std::ceil(metrics.height()) + 2 * margin);
        sheet.sizes.push_back(size);
        // A text wider than a row is cut: 3000 pixels at scale 1 become pieces of 2048 and 952,
        // the second at the start of a new row.
        for (double from = 0; from < size.width(); from += room) {
            const QRectF part(from, 0, std::min(room, size.width() - from), size.height());
            if (pen.x() + part.width() > room) {
                pen = {0, pen.y() + rowHeight};
                rowHeight = 0;
            }
            sheet.pieces.push_back({index, part, QRectF(pen * scale, part.size() * scale)});
            pen.rx() += part.width();
            rowHeight = std::max(rowHeight, size.height());
        }
    }
    const double usedWidth = pen.y() > 0 ? room : pen.x();
    // At least one pixel each way, even without texts. An image of no size would be null, which
    // FlyingTextLayer takes for a sheet that is not drawn yet.
    sheet.image = QImage(std::max(1, int(std::ceil(usedWidth * scale))),
                         std::max(1, int(std::ceil((pen.y() + rowHeight) * scale))),
                         QImage::Format_ARGB32_Premultiplied);
    sheet.image.fill(Qt::transparent);
    QPainter painter(&sheet.image);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
    painter.scale(scale, scale);
    for (const auto& [index, part, source] : sheet.pieces) {
        const QPointF place = source.topLeft() / scale;
        // Each piece paints its whole text, shifted so that the wanted part lands in place. The
        // clip keeps the rest off the neighbours.
        painter.setClipRect(QRectF(place, part.size()));
        const QRectF frame(place - part.topLeft(), sheet.sizes[index]);
        drawText(painter, texts[index], flyingFont(font, texts[index].size), look,
                 frame.topLeft() + QPointF(margin, margin), frame);
    }
    return sheet;
}
