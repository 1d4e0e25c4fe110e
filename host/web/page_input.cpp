/*
 * Turns the client's calls into Qt events for the page's windows. Mouse and touch positions are
 * scaled first, then the window at that place is looked up in the picture and the position is made
 * relative to it. A press or a first touch chooses the window for what follows, so a drag stays
 * with it. Keys go to the page itself, and written text goes to its object with focus.
 */
#include "host/web/page_input.h"

#include "host/web/page_picture.h"

#include <QCoreApplication>
#include <QDateTime>
#include <QInputMethodEvent>
#include <QKeyEvent>
#include <QMouseEvent>
#include <QWheelEvent>
#include <qpa/qwindowsysteminterface.h>

namespace {
quint64 timeOfEvent() { return quint64(QDateTime::currentMSecsSinceEpoch()); }

// A list that is too short or holds no numbers throws. Touches start at 2, behind the finger and
// the kind.
QPointF pointFrom(const MessageValue& list, size_t first = 0) {
    return {list.at(first).get<double>(), list.at(first + 1).get<double>()};
}

QString textFrom(const MessageValue& value) { return QString::fromStdString(value.get<std::string>()); }

// One device for the whole run, because Qt keeps the state of the fingers with it from one event
// to the next.
const QPointingDevice& touchScreen() {
    static const QPointingDevice device(QStringLiteral("touch"), 1, QInputDevice::DeviceType::TouchScreen,
                                        QPointingDevice::PointerType::Finger,
                                        QInputDevice::Capability::Position, 10, 0);
    return device;
}
} // namespace

// False means that the method is none of these, and nothing has changed; a known method with a
// malformed argument throws instead.
bool PageInput::take(const MethodCall& call) {
    const MessageValue& argument = call.argument;
    if (call.method == "setCursorPos")
        moveMouse(pointFrom(argument));
    else if (call.method == "setPointerButton")
        pressButton(argument.at("button").get<int>(), argument.at("isDown").get<bool>());
    else if (call.method == "setScrollDelta")
        scroll(pointFrom(argument));
    else if (call.method == "setPointerUpdate")
        touch(argument);
    else if (call.method == "pressKey")
        pressKey(argument);
    else if (call.method == "writeText")
        writeText(argument);
    else if (call.method == "setFocus")
        setFocus(argument);
    else
        return false;
    return true;
}

void PageInput::moveMouse(QPointF position) {
    // Remembered because buttons and the wheel arrive without a position.
    mouse_ = position * scale_;
    sendMouse(QEvent::MouseMove, Qt::NoButton);
}

void PageInput::pressButton(int button, bool isDown) {
    constexpr Qt::MouseButton known[] = {Qt::NoButton, Qt::LeftButton, Qt::RightButton, Qt::MiddleButton};
    // Numbers outside the range move to its ends: -2 ends as no button and is dropped, 7 as the
    // middle one.
    const Qt::MouseButton pressed = known[std::clamp(button, 0, 3)];
    if (pressed == Qt::NoButton)
        return;
    // Set before sending, since Qt counts the button among those held in its press, but no longer
    // in its release.
    buttons_.setFlag(pressed, isDown);
    sendMouse(isDown ? QEvent::MouseButtonPress : QEvent::MouseButtonRelease, pressed);
}

void PageInput::sendMouse(QEvent::Type type, Qt::MouseButton button) {
    // While a button is held, moves and releases stay with the window of the last press, even when
    // the mouse has left it.
    if (!pressed_ || type == QEvent::MouseButtonPress)
        pressed_ = &picture_.windowAt(mouse_);
    // Taken before pressed_ is cleared, as the last release still belongs to this window.
    QQuickWindow& window = *pressed_;
    if (buttons_ == Qt::NoButton)
        pressed_ = nullptr;
    // With the mouse at (50, 40) and the window at (30, 10) in the picture, this gives (20, 30).
    const QPointF position = mouse_ - picture_.positionOf(window);
    QMouseEvent event(type, position, position, position + window.position(), button, buttons_,
                      Qt::NoModifier);
    event.setTimestamp(timeOfEvent());
    QCoreApplication::sendEvent(&window, &event);
}

void PageInput::scroll(QPointF delta) {
    QQuickWindow& window = picture_.windowAt(mouse_);
    const QPointF position = mouse_ - picture_.positionOf(window);
    // The delta goes in as the wheel's angle, rounded to whole numbers and not scaled; the pixel
    // delta stays empty.
    QWheelEvent event(position, position + window.position(), {}, delta.toPoint(), buttons_, Qt::NoModifier,
                      Qt::NoScrollPhase, false);
    event.setTimestamp(timeOfEvent());
    QCoreApplication::sendEvent(&window, &event);
}

void PageInput::touch(const MessageValue& point) {
    enum Kind { Down, Up, Update };
    const int id = point.at(0).get<int>();
    const int kind = point.at(1).get<int>();
    const QPointF place = pointFrom(point, 2) * scale_;
    // Later fingers join the window of the first one, wherever they land.
    if (kind == Down && touches_.empty())
        touched_ = &picture_.windowAt(place);
    // An update or release can come before any press; the page takes it then.
    if (!touched_)
        touched_ = &page_;
    // Kept for each finger in global coordinates, as handleTouchEvent expects them.
    touches_[id] = touched_->mapToGlobal(place - picture_.positionOf(*touched_));
    QList<QWindowSystemInterface::TouchPoint> points;
    // Each event lists all fingers that are down: when finger 2 moves while 1 rests, 1 is
    // Stationary and 2 is Updated.
    for (const auto& [finger, position] : touches_) {
        QWindowSystemInterface::TouchPoint touch;
        touch.id = finger;
        touch.area = QRectF(position, QSizeF());
        touch.state = finger != id     ? QEventPoint::Stationary
                      : kind == Down   ? QEventPoint::Pressed
                      : kind == Update ? QEventPoint::Updated
                                       : QEventPoint::Released;
        points << touch;
    }
    // Forgotten only now, because the event still has to show this finger as released.
    if (kind == Up)
        touches_.erase(id);
    // An event of our own would reach the page only with its first touch: Qt knows no finger that it has not
    // seen itself.
    QWindowSystemInterface::handleTouchEvent<QWindowSystemInterface::SynchronousDelivery>(
        touched_, ulong(timeOfEvent()), &touchScreen(), points);
}

void PageInput::pressKey(const MessageValue& key) {
    QKeyEvent event(key.at("isDown").get<bool>() ? QEvent::KeyPress : QEvent::KeyRelease,
                    key.at("key").get<int>(), Qt::KeyboardModifiers(key.at("modifiers").get<int>()),
                    key.at("scanCode").get<quint32>(), key.at("virtualKey").get<quint32>(), 0,
                    textFrom(key.at("text")), key.at("isRepeated").get<bool>());
    event.setTimestamp(timeOfEvent());
    QCoreApplication::sendEvent(&page_, &event);
}

void PageInput::writeText(const MessageValue& text) {
    // The cursor stands behind the last character, and its length of 1 makes it visible.
    const QString composed = textFrom(text.at("composed"));
    // The text that is still being written stands underlined in its field.
    QInputMethodEvent event(composed, {{QInputMethodEvent::Cursor, int(composed.size()), 1, {}}});
    // Qt puts the committed text in place of the earlier composed one before it shows the new, so
    // one event can end a word and begin the next.
    event.setCommitString(textFrom(text.at("committed")));
    if (QObject* field = page_.focusObject())
        QCoreApplication::sendEvent(field, &event);
}

void PageInput::setFocus(const MessageValue& focus) {
    // Both functions are called by name, so page_ must offer leave without arguments and enter
    // with one int.
    if (!focus.at("hasFocus").get<bool>()) {
        QMetaObject::invokeMethod(&page_, "leave");
        return;
    }
    page_.requestActivate();
    QMetaObject::invokeMethod(&page_, "enter", Q_ARG(int, focus.at("direction").get<int>()));
}
