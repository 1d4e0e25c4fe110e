#include "app/ui/controls/double_click_guard.h"

#include <QGuiApplication>
#include <QMouseEvent>
#include <QStyleHints>

namespace {
/// A hand is not quite still between two presses.
constexpr double slop = 16;

bool endsOnButton(const QMouseEvent& release) {
    const QObject* pressed = release.exclusiveGrabber(release.points().first());
    return pressed && pressed->inherits("QQuickAbstractButton") &&
           !pressed->property("takesQuickClicks").toBool() &&
           // In Qt's own dialog a double click opens a folder or file.
           !pressed->inherits("QQuickFileDialogDelegate");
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

bool DoubleClickGuard::isSecond(const QMouseEvent& press) const {
    // By the times at which the hand pressed: a busy client hears of it later.
    const auto interval = quint64(QGuiApplication::styleHints()->mouseDoubleClickInterval());
    return pressedAt_ && press.timestamp() - *pressedAt_ < interval &&
           (!pressedPlace_ || (press.globalPosition() - *pressedPlace_).manhattanLength() < slop);
}

bool DoubleClickGuard::eventFilter(QObject* receiver, QEvent* event) {
    const QEvent::Type type = event->type();
    const bool isPress = type == QEvent::MouseButtonPress;
    if (!isPress && type != QEvent::MouseButtonDblClick && type != QEvent::MouseButtonRelease)
        return false;
    // A window passes them on to its items.
    const auto* mouse = static_cast<QMouseEvent*>(event);
    if (!receiver->isWindowType() || mouse->button() != Qt::LeftButton)
        return false;
    if (type == QEvent::MouseButtonDblClick)
        return isSwallowing_;
    if (type == QEvent::MouseButtonRelease) {
        if (!isSwallowing_)
            isOnButton_ = endsOnButton(*mouse);
        if (isOnButton_)
            swallowSecondPress();
        return std::exchange(isSwallowing_, false);
    }
    isSwallowing_ = isSecondForNobody_ && isSecond(*mouse);
    if (!isSwallowing_)
        isSecondForNobody_ = false;
    // Whoever clicks a button on and on goes on with the same click.
    if (!isSwallowing_ || isOnButton_) {
        pressedAt_ = mouse->timestamp();
        pressedPlace_ = mouse->globalPosition();
    }
    return isSwallowing_;
}
