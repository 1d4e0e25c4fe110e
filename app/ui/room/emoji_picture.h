#pragma once

#include <QQuickPaintedItem>

/// A colour emoji with a soft shadow, drawn once as a picture: it can then move, grow and fade for nothing.
/// A Text cannot have the shadow, its styles fail on colour letters. Strangers choose it too, so of a long
/// text only the beginning is drawn.
class EmojiPicture : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString emoji MEMBER emoji_ NOTIFY changed)
    /// The height of the letters, in pixels.
    Q_PROPERTY(int size MEMBER size_ NOTIFY changed)

public:
    explicit EmojiPicture(QQuickItem* parent = nullptr);

    void paint(QPainter* painter) override;

signals:
    void changed();

private:
    void measure();
    QString letters() const;

    QString emoji_;
    int size_ = 32;
};
