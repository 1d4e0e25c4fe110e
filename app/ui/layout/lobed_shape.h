#pragma once

#include "app/ui/layout/outline_item.h"

/// The soft four-lobed badge behind the icons of ShapedIcon. It fills its square.
class LobedShape : public OutlineItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QColor color MEMBER color_ NOTIFY colorChanged)

public:
    explicit LobedShape(QQuickItem* parent = nullptr);

signals:
    void colorChanged();

protected:
    std::vector<Figure> figures() const override;

private:
    QColor color_ = Qt::transparent;
};
