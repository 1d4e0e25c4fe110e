#pragma once

#include <QQuickPaintedItem>

/// What lies behind a profile without a picture of its own: a soft sky with three bands.
class ProfileBackdropPainter : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isDark MEMBER isDark_ NOTIFY changed)
    /// Of the middle band.
    Q_PROPERTY(QColor tint MEMBER tint_ NOTIFY changed)

public:
    explicit ProfileBackdropPainter(QQuickItem* parent = nullptr);

    void paint(QPainter* painter) override;

signals:
    void changed();

private:
    bool isDark_ = false;
    QColor tint_;
};
