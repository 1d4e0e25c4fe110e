/*
 * Holds the measures from which figures() builds the shadow; they share one change signal, which
 * the constructor connects to update().
 */
#pragma once

#include "app/ui/layout/outline_item.h"

/// Draws the shadow of a box with round corners; screens use SoftShadow.
class ShadowPainter : public OutlineItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QColor color MEMBER color_ NOTIFY changed)
    Q_PROPERTY(double radius MEMBER radius_ NOTIFY changed)
    Q_PROPERTY(double blur MEMBER blur_ NOTIFY changed)
    Q_PROPERTY(double drop MEMBER drop_ NOTIFY changed)
    Q_PROPERTY(double strength MEMBER strength_ NOTIFY changed)

public:
    explicit ShadowPainter(QQuickItem* parent = nullptr);

signals:
    void changed();

protected:
    std::vector<Figure> figures() const override;

private:
    QColor color_ = Qt::black;
    double radius_ = 12;
    // Sets the reach, 0.7 times this, and the number of boxes, half of this but at least 6.
    double blur_ = 10;
    // Moves the shadow down without making it larger.
    double drop_ = 2;
    double strength_ = 0.2;
};
