#pragma once

#include <QQuickPaintedItem>

/// What lies behind the person at the top of their own page: a slope of colours with two waves.
class MeHeaderWavePainter : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isDark MEMBER isDark_ NOTIFY changed)
    Q_PROPERTY(QColor wave MEMBER wave_ NOTIFY changed)
    Q_PROPERTY(QColor sheen MEMBER sheen_ NOTIFY changed)
    Q_PROPERTY(QColor shade MEMBER shade_ NOTIFY changed)

public:
    explicit MeHeaderWavePainter(QQuickItem* parent = nullptr);

    void paint(QPainter* painter) override;

signals:
    void changed();

private:
    bool isDark_ = false;
    QColor wave_;
    QColor sheen_;
    QColor shade_;
};
