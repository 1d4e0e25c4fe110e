#pragma once

#include "app/core/navigator.h"
#include "app/ui/window/desktop_window.h"

/// The second press of a double click is not for what the first has brought up below the pointer: a page or
/// what lay under it, the rows of another folder, the neighbour of a row that is gone, what has just been
/// unfolded, the buttons of a window that has changed its size. Whoever puts something else there says so; for
/// pages and the window this is done:
///
///     onFolderShown: DoubleClickGuard.swallowSecondPress()
///
/// Quick hands elsewhere, later clicks, keys, wheels and fingers lose nothing. App-wide.
class DoubleClickGuard : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(DoubleClickGuard)

public:
    DoubleClickGuard(const Navigator& navigator, const DesktopWindow& window);

    Q_INVOKABLE void swallowSecondPress() { isSecondForNobody_ = true; }

private:
    bool eventFilter(QObject* receiver, QEvent* event) override;
    bool isSecond(const QMouseEvent& press) const;

    std::optional<quint64> pressedAt_;
    /// Nowhere after the window has changed, which may have moved below the pointer.
    std::optional<QPointF> pressedPlace_;
    bool isSecondForNobody_ = false;
    bool isSwallowing_ = false;
};
