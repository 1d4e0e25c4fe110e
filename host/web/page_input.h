#pragma once

#include "engine/message_codec.h"

#include <QPointer>
#include <QPointingDevice>
#include <QQuickWindow>

#include <map>

class PagePicture;

/// Mouse, touch, keys and committed text from the client, as the page's window would get them from the
/// system.
class PageInput {
public:
    PageInput(QQuickWindow& page, PagePicture& picture)
        : page_(page)
        , picture_(picture) {}

    /// Pixels of the picture for each unit that positions are told in.
    void setScale(double scale) { scale_ = scale; }
    /// False for a method that is no input.
    bool take(const MethodCall& call);

private:
    void moveMouse(QPointF position);
    void pressButton(int button, bool isDown);
    void scroll(QPointF delta);
    void touch(const MessageValue& point);
    void pressKey(const MessageValue& key);
    void writeText(const MessageValue& text);
    void setFocus(const MessageValue& focus);
    void sendMouse(QEvent::Type type, Qt::MouseButton button);

    QQuickWindow& page_;
    PagePicture& picture_;
    double scale_ = 1;
    QPointF mouse_;
    Qt::MouseButtons buttons_;
    QPointer<QQuickWindow> pressed_; ///< hears of the mouse until all buttons are up
    QPointer<QQuickWindow> touched_; ///< hears of all fingers until none is left
    std::map<int, QPointF> touches_; ///< on the screen
};
