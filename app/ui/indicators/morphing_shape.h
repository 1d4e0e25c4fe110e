#pragma once

#include "app/ui/layout/outline_item.h"

/// Seven soft shapes, each of which turns into the next while `progress` runs from 0 to 1; the last becomes
/// the first again. LoadingSpinner moves it.
class MorphingShape : public OutlineItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(qreal progress MEMBER progress_ NOTIFY progressChanged)
    Q_PROPERTY(QColor color MEMBER color_ NOTIFY colorChanged)

public:
    explicit MorphingShape(QQuickItem* parent = nullptr);

signals:
    void progressChanged();
    void colorChanged();

protected:
    std::vector<Figure> figures() const override;

private:
    qreal progress_ = 0;
    QColor color_;
};
