#include "app/ui/controls/composed_words.h"

#include <QGuiApplication>
#include <QInputMethod>
#include <QQuickItem>
#include <QQuickWindow>

namespace {

bool isComposing(const QObject* field) {
    return field && !field->property("preeditText").toString().isEmpty();
}

/// What is offered there for the word would go with it.
bool liesInPopup(const QQuickWindow* window, QPointF place) {
    return std::ranges::any_of(window->contentItem()->childItems(), [place](const QQuickItem* layer) {
        return layer->inherits("QQuickOverlay") && layer->childAt(place.x(), place.y());
    });
}

} // namespace

ComposedWords::ComposedWords() { QCoreApplication::instance()->installEventFilter(this); }

bool ComposedWords::eventFilter(QObject* receiver, QEvent* event) {
    if (event->type() == QEvent::InputMethod) {
        const auto* words = static_cast<QInputMethodEvent*>(event);
        const bool isEmpty = words->preeditString().isEmpty() && words->commitString().isEmpty();
        isGivenUp_ = isEmpty && (isGivenUp_ || isComposing(receiver));
        return false;
    }
    const bool isClick = event->type() == QEvent::MouseButtonPress || event->type() == QEvent::TouchBegin;
    if (!isClick && event->type() != QEvent::KeyPress)
        return false;
    const auto* window = qobject_cast<QQuickWindow*>(receiver);
    if (!window)
        return false;
    if (std::exchange(isGivenUp_, false))
        QGuiApplication::inputMethod()->reset();
    else if (isClick && isComposing(window->activeFocusItem()) &&
             !liesInPopup(window, static_cast<QPointerEvent*>(event)->point(0).position()))
        QGuiApplication::inputMethod()->commit();
    return false;
}
