#include "app/ui/controls/double_click_guard.h"

#include <QGuiApplication>
#include <QMouseEvent>
#include <QQuickItem>
#include <QStyleHints>

namespace {
/// A hand is not quite still between two presses, and a finger even less.
constexpr double mouseSlop = 16;
constexpr double fingerSlop = 40;

QRectF buttonBelow(const QPointerEvent& release) {
    const auto* pressed = qobject_cast<QQuickItem*>(release.exclusiveGrabber(release.points().first()));
    if (!pressed || !pressed->inherits("QQuickAbstractButton") ||
        pressed->property("takesQuickClicks").toBool() ||
        // In Qt's own dialog a double click opens a folder or file.
        pressed->inherits("QQuickFileDialogDelegate"))
        return {};
    return {pressed->mapToGlobal(QPointF()), pressed->size()};
}
} // namespace

DoubleClickGuard::DoubleClickGuard(const Navigator& navigator, const DesktopWindow& window) {
    connect(&navigator, &Navigator::topChanged, this, &DoubleClickGuard::swallowSecondPress);
    connect(&window, &DesktopWindow::stateChanged, this, [this] {
        pressedPlace_.reset();
        swallowSecondPress();
    });
    QCoreApplication::instance()->installEventFilter(this);
}

bool DoubleClickGuard::isSecond(const QPointerEvent& press) const {
    // By the times at which the hand pressed: a busy client hears of it later.
    const auto interval = quint64(QGuiApplication::styleHints()->mouseDoubleClickInterval());
    if (!pressedAt_ || press.timestamp() - *pressedAt_ >= interval)
        return false;
    if (!pressedPlace_)
        return true;
    const QPointF place = press.points().first().globalPosition();
    // A finger that far away may mean the next button.
    const bool isSameTarget = button_.isEmpty() || button_.contains(place);
    const double slop = !press.isSinglePointEvent() && isSameTarget ? fingerSlop : mouseSlop;
    return (place - *pressedPlace_).manhattanLength() < slop;
}

bool DoubleClickGuard::eventFilter(QObject* receiver, QEvent* event) {
    const QEvent::Type type = event->type();
    const bool isPress = type == QEvent::MouseButtonPress || type == QEvent::TouchBegin;
    const bool isRelease = type == QEvent::MouseButtonRelease || type == QEvent::TouchEnd;
    const bool isBetween = type == QEvent::MouseButtonDblClick || type == QEvent::TouchUpdate;
    if (type == QEvent::TouchCancel)
        isSwallowing_ = false;
    // A window passes them on to its items.
    if (!(isPress || isRelease || isBetween) || !receiver->isWindowType())
        return false;
    if (event->isSinglePointEvent() && static_cast<QMouseEvent*>(event)->button() != Qt::LeftButton)
        return false;
    const auto* pointer = static_cast<QPointerEvent*>(event);
    if (isBetween)
        return isSwallowing_;
    if (isRelease) {
        if (!isSwallowing_)
            button_ = buttonBelow(*pointer);
        if (!button_.isEmpty())
            swallowSecondPress();
        return std::exchange(isSwallowing_, false);
    }
    isSwallowing_ = isSecondForNobody_ && isSecond(*pointer);
    if (!isSwallowing_)
        isSecondForNobody_ = false;
    // Whoever clicks a button on and on goes on with the same click.
    if (!isSwallowing_ || !button_.isEmpty()) {
        pressedAt_ = pointer->timestamp();
        pressedPlace_ = pointer->points().first().globalPosition();
    }
    return isSwallowing_;
}
