#pragma once

#include "app/danmaku/flying_text_layer.h"

#include <QElapsedTimer>

/// What is written in a room's chat, flying over its film as it comes. It goes on while the film stands.
class RoomBulletLayer : public FlyingTextLayer {
    Q_OBJECT
    QML_ELEMENT
    /// The heights between which there is room beside comments and sub-titles.
    Q_PROPERTY(double freeFrom MEMBER freeFrom_ NOTIFY freeChanged)
    Q_PROPERTY(double freeTo MEMBER freeTo_ NOTIFY freeChanged)

public:
    RoomBulletLayer();

    /// Does nothing while the layer is hidden, since the person has turned bullets off, nor when the picture
    /// has no room for another one: then the line is read in the chat.
    Q_INVOKABLE void spawnRoomBullet(const QString& text);

signals:
    void freeChanged();

protected:
    double now() const override { return double(clock_.elapsed()) / 1000; }
    double pace() const override { return 1; }
    bool hasTexts() const override { return !flying_.empty(); }
    void prepare(double now) override;

private:
    QElapsedTimer clock_;
    std::map<int, FlyingText> flying_;
    int count_ = 0;
    double freeFrom_ = 0;
    double freeTo_ = 0;
};

/// One line on its way, somewhere in this part of a picture. It comes in at the edge and has left once its
/// last letter has.
FlyingText makeFloatingBullet(const QString& text, double textSize, double textWidth, const QRectF& area,
                              double now);
