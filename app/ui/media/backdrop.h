#pragma once

#include <QPainter>
#include <QPainterPath>

/// Paints the soft bands behind somebody's name, in shares of the width and the height of an area.
class Backdrop {
public:
    Backdrop(QPainter& painter, const QRectF& area)
        : painter_(painter)
        , area_(area) {
        painter_.setRenderHint(QPainter::Antialiasing);
    }

    QPointF at(double x, double y) const { return {x * area_.width(), y * area_.height()}; }

    /// The colours run from the upper left corner to `end`.
    void fill(const QPainterPath& path, QPointF end, const QGradientStops& stops) {
        QLinearGradient gradient({}, end);
        gradient.setStops(stops);
        painter_.fillPath(path, gradient);
    }
    void fill(const QPainterPath& path, const QColor& color) { painter_.fillPath(path, color); }
    void fillAll(QPointF end, const QGradientStops& stops) {
        QPainterPath all;
        all.addRect(area_);
        fill(all, end, stops);
    }

    static QColor faint(QColor color, double opacity) {
        color.setAlphaF(float(opacity));
        return color;
    }

private:
    QPainter& painter_;
    QRectF area_;
};
