#pragma once

#include "app/ui/layout/outline_item.h"

/// The circle that spreads from where something was pressed, cut off at the rounded corners of its item.
/// StateLayer draws it.
class Ripple : public OutlineItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QColor color MEMBER color_ NOTIFY changed)
    Q_PROPERTY(double radius MEMBER radius_ NOTIFY changed)
    Q_PROPERTY(QPointF origin MEMBER origin_ NOTIFY changed)
    /// From 0, nothing, to 1, the whole item.
    Q_PROPERTY(double progress MEMBER progress_ NOTIFY changed)

public:
    explicit Ripple(QQuickItem* parent = nullptr);

signals:
    void changed();

protected:
    std::vector<Figure> figures() const override;

private:
    double distanceToEdge(const QPointF& from, const QPointF& direction) const;

    QColor color_;
    double radius_ = 0;
    QPointF origin_;
    double progress_ = 0;
};
