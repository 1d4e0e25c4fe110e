#pragma once

#include "app/ui/layout/outline_item.h"

/// A dashed line, one pixel wide, along the middle of its item.
class DashedLinePainter : public OutlineItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QColor color MEMBER color_ NOTIFY changed)
    Q_PROPERTY(bool isVertical MEMBER isVertical_ NOTIFY changed)

public:
    explicit DashedLinePainter(QQuickItem* parent = nullptr);

signals:
    void changed();

protected:
    std::vector<Figure> figures() const override;

private:
    QColor color_ = Qt::transparent;
    bool isVertical_ = false;
};
