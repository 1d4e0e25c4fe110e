#pragma once

#include <QColor>
#include <QQuickPaintedItem>

/// A ring that is drawn from the top up to `value` (0 to 1) with round ends, over a track in another
/// colour. ProgressRing is what screens use.
class ProgressArc : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(double value MEMBER value_ NOTIFY changed)
    Q_PROPERTY(double thickness MEMBER thickness_ NOTIFY changed)
    Q_PROPERTY(QColor color MEMBER color_ NOTIFY changed)
    Q_PROPERTY(QColor trackColor MEMBER trackColor_ NOTIFY changed)

public:
    explicit ProgressArc(QQuickItem* parent = nullptr);

    void paint(QPainter* painter) override;

signals:
    void changed();

private:
    double value_ = 0;
    double thickness_ = 4;
    QColor color_;
    QColor trackColor_ = Qt::transparent;
};
