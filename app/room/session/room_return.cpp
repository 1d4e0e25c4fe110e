/*
 * Catches what somebody types between leaving a room and entering it again: if he was writing,
 * keep() puts a filter on the whole application, which gathers keys in typed_ until takeTyped()
 * fetches them or five seconds are over.
 */
#include "app/room/session/room_return.h"

#include <QCoreApplication>
#include <QKeyEvent>
#include <QWindow>

void RoomReturn::keep(const QString& roomCode, Things things) {
    takeTyped();
    kept_ = {roomCode, clock_.elapsed(), things};
    if (!things.isWriting)
        return;
    QCoreApplication::instance()->installEventFilter(this);
    typing_.once(5s);
}

QString RoomReturn::takeTyped() {
    typing_.stop();
    QCoreApplication::instance()->removeEventFilter(this);
    return std::exchange(typed_, QString());
}

bool RoomReturn::eventFilter(QObject* target, QEvent* event) {
    // Qt gives a key press to the window before the items in it, so taking it here keeps it from
    // them.
    if (event->type() != QEvent::KeyPress || !qobject_cast<QWindow*>(target))
        return false;
    const auto& press = static_cast<const QKeyEvent&>(*event);
    if (press.modifiers() & (Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier))
        return false;
    if (press.key() == Qt::Key_Backspace)
        typed_.chop(1);
    else if (!press.text().isEmpty() && press.text().front().isPrint())
        typed_ += press.text();
    else
        // It would press whatever has the focus on the way.
        return press.key() == Qt::Key_Return || press.key() == Qt::Key_Enter;
    return true;
}
