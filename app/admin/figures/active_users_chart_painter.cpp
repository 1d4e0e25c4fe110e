/*
 * Paints a Trend into the item. Each paint has trendGeometry work out the shapes anew for the
 * current size, then draws grid, bars, line, dots and labels in that order, so that the line lies
 * over the bars and the text over everything. A change of any property schedules the next paint.
 */
#include "app/admin/figures/active_users_chart_painter.h"

#include <QPainter>

namespace {

// Scales the alpha the colour already has: 0.5 with an opacity of 0.8 becomes 0.4.
QColor faint(QColor colour, float opacity) {
    colour.setAlphaF(colour.alphaF() * opacity);
    return colour;
}

} // namespace

ActiveUsersChartPainter::ActiveUsersChartPainter(QQuickItem* parent)
    : QQuickPaintedItem(parent) {
    setAntialiasing(true);
    connect(this, &ActiveUsersChartPainter::changed, this, [this] { update(); });
}

void ActiveUsersChartPainter::paint(QPainter* painter) {
    const TrendGeometry geometry = trendGeometry(trend_.days, size());
    painter->setPen(QPen(faint(gridColor_, 0.8F), 1));
    for (const QLineF& line : geometry.grid)
        painter->drawLine(line);
    // Otherwise the bars would be outlined with the pen of the grid.
    painter->setPen(Qt::NoPen);
    painter->setBrush(faint(barColor_, 0.7F));
    for (const QRectF& bar : geometry.bars)
        painter->drawRoundedRect(bar, 4, 4);

    painter->setBrush(Qt::NoBrush);
    painter->setPen(QPen(lineColor_, 2.5, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    painter->drawPolyline(geometry.line);
    // The dots are only filled; the wide pen of the line would make them larger than their radius
    // of 3.
    painter->setPen(Qt::NoPen);
    painter->setBrush(lineColor_);
    for (const QPointF& point : geometry.line)
        painter->drawEllipse(point, 3, 3);

    painter->setFont(font_);
    painter->setPen(labelColor_);
    // Measures with the same font that draws, so that the shortened text fits labelWidth.
    const QFontMetricsF metrics(font_);
    for (const auto& [topLeft, text] : geometry.labels)
        painter->drawText(QRectF(topLeft, QSizeF(TrendGeometry::labelWidth, metrics.height())),
                          Qt::AlignLeft | Qt::AlignTop | Qt::TextSingleLine,
                          metrics.elidedText(text, Qt::ElideRight, TrendGeometry::labelWidth));
}
