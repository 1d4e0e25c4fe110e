#include "app/ui/controls/enter_presses.h"

#include <QCoreApplication>
#include <QKeyEvent>

void EnterPresses::componentComplete() {
    if (parent())
        parent()->installEventFilter(this);
}

bool EnterPresses::eventFilter(QObject* button, QEvent* event) {
    if (event->type() != QEvent::KeyPress && event->type() != QEvent::KeyRelease)
        return false;
    const auto* key = static_cast<QKeyEvent*>(event);
    if (key->key() != Qt::Key_Return && key->key() != Qt::Key_Enter)
        return false;
    QKeyEvent space(event->type(), Qt::Key_Space, key->modifiers(), QStringLiteral(" "), key->isAutoRepeat());
    QCoreApplication::sendEvent(button, &space);
    event->setAccepted(space.isAccepted());
    return true;
}
