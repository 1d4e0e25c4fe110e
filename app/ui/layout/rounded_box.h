#pragma once

#include "app/ui/layout/rounded_outline.h"

/// A filled box whose corners may differ, with an optional border inside its edge. Radii that do not fit
/// shrink together, so a large one makes a pill.
class RoundedBox : public OutlineItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QColor color MEMBER color_ NOTIFY changed)
    /// When set, the colour runs from the top left corner to this one in the bottom right.
    Q_PROPERTY(QColor endColor MEMBER endColor_ NOTIFY changed)
    Q_PROPERTY(QColor borderColor MEMBER borderColor_ NOTIFY changed)
    Q_PROPERTY(double borderWidth MEMBER borderWidth_ NOTIFY changed)
    Q_PROPERTY(double topLeftRadius MEMBER topLeft_ NOTIFY changed)
    Q_PROPERTY(double topRightRadius MEMBER topRight_ NOTIFY changed)
    Q_PROPERTY(double bottomLeftRadius MEMBER bottomLeft_ NOTIFY changed)
    Q_PROPERTY(double bottomRightRadius MEMBER bottomRight_ NOTIFY changed)
    /// Sets all four.
    Q_PROPERTY(double radius READ radius WRITE setRadius NOTIFY changed)

public:
    explicit RoundedBox(QQuickItem* parent = nullptr);

    double radius() const { return topLeft_; }
    void setRadius(double radius);

signals:
    void changed();

protected:
    std::vector<Figure> figures() const override;
    /// So far inside the edge.
    Outline outline(double inset) const;

private:
    QColor color_ = Qt::transparent;
    QColor endColor_;
    QColor borderColor_ = Qt::transparent;
    double borderWidth_ = 0;
    double topLeft_ = 0;
    double topRight_ = 0;
    double bottomLeft_ = 0;
    double bottomRight_ = 0;
};
