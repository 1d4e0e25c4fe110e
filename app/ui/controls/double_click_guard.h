#pragma once

#include "app/core/navigator.h"
#include "app/ui/window/desktop_window.h"

/// Some people click everything twice, as on a desktop, or on and on until something happens. A button takes
/// that for one click, so nothing is sent, joined or bought twice, and no press is for what the first has
/// brought up there. A button for quick hands, as the arrows of a calendar, says so:
///
///     readonly property bool takesQuickClicks: true
///
/// Nor is a second press for a page or a window that has just changed. Whatever else puts something new below
/// the pointer without a button, as a click beside a panel, says so by itself:
///
///     onIsOpenChanged: DoubleClickGuard.swallowSecondPress()
///
/// A finger's tap is a click. Quick hands elsewhere, later clicks, keys and wheels lose nothing. App-wide.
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
    bool isSecond(const QPointerEvent& press) const;

    std::optional<quint64> pressedAt_;
    /// Nowhere after the window has changed, which may have moved below the pointer.
    std::optional<QPointF> pressedPlace_;
    bool isSecondForNobody_ = false;
    /// Where on the screen the button is that the last click that counted was on; empty when it was on none.
    QRectF button_;
    bool isSwallowing_ = false;
};
