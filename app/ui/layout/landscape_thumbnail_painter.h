#pragma once

#include <QQuickPaintedItem>

/// A small flat landscape, which stands for the picture of a video where there is none to show:
///
///     LandscapeThumbnailPainter {
///         sky: Theme.primaryContainer
///         sun: Theme.tertiary
///         farHill: Theme.secondary
///         nearHill: Theme.primary
///     }
class LandscapeThumbnailPainter : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QColor sky MEMBER sky_ NOTIFY paletteChanged)
    Q_PROPERTY(QColor sun MEMBER sun_ NOTIFY paletteChanged)
    Q_PROPERTY(QColor nearHill MEMBER nearHill_ NOTIFY paletteChanged)
    Q_PROPERTY(QColor farHill MEMBER farHill_ NOTIFY paletteChanged)

public:
    explicit LandscapeThumbnailPainter(QQuickItem* parent = nullptr);

    void drawScene(QPainter& painter, QSizeF size) const;
    void paint(QPainter* painter) override { drawScene(*painter, size()); }

signals:
    void paletteChanged();

private:
    QColor sky_ = Qt::transparent;
    QColor sun_ = Qt::transparent;
    QColor nearHill_ = Qt::transparent;
    QColor farHill_ = Qt::transparent;
};
