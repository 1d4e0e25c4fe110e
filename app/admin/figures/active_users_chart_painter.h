/*
 * Declares the chart item, whose data, colours and font are all properties with one common change
 * signal. The constructor ties that signal to a repaint.
 */
#pragma once

#include "app/admin/figures/trend.h"

#include <QColor>
#include <QFont>
#include <QQuickPaintedItem>

/// Draws a Trend. ActiveUsersChartCard is what pages use.
class ActiveUsersChartPainter : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(Trend trend MEMBER trend_ NOTIFY changed)
    Q_PROPERTY(QColor lineColor MEMBER lineColor_ NOTIFY changed)
    Q_PROPERTY(QColor barColor MEMBER barColor_ NOTIFY changed)
    Q_PROPERTY(QColor gridColor MEMBER gridColor_ NOTIFY changed)
    Q_PROPERTY(QColor labelColor MEMBER labelColor_ NOTIFY changed)
    Q_PROPERTY(QFont font MEMBER font_ NOTIFY changed)

public:
    explicit ActiveUsersChartPainter(QQuickItem* parent = nullptr);

    // May run on the render thread, so it should neither emit signals nor create QObjects.
    void paint(QPainter* painter) override;

signals:
    // Emitted when a property is written from QML; C++ code that sets a field directly has to emit
    // it itself.
    void changed();

private:
    Trend trend_;
    QColor lineColor_;
    QColor barColor_;
    QColor gridColor_;
    QColor labelColor_;
    QFont font_;
};
