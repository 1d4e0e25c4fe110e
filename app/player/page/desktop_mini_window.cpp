/*
 * Turns the client's window into a small one on top of others and back again. enter() may wait for
 * the window to become free, and exit() can call it off meanwhile by clearing isEntering_. The way
 * back needs the place and the maximised state noted on the way in.
 */
#include "app/player/page/desktop_mini_window.h"

#include "platform/text/log.h"

#include <numeric>

namespace {
constexpr int miniWidth = 480;
constexpr double widest = 2.39;
} // namespace

// 1920 x 1080 has the common divisor 120 and gives 16 : 9. An empty size gets the ratio 0 and so
// falls back before anything is divided by it.
QSize miniWindowAspect(QSize video) {
    const double ratio = video.isEmpty() ? 0 : double(video.width()) / video.height();
    if (ratio < 1 / widest || ratio > widest)
        return {16, 9};
    return video / std::gcd(video.width(), video.height());
}

DesktopMiniWindow::DesktopMiniWindow(DesktopWindow& desktop)
    : desktop_(desktop) {
    connect(&desktop, &DesktopWindow::stateChanged, this, [this] {
        // Whoever maximises it by the system's means wants the large one back.
        if (isActive_ && desktop_.isMaximized())
            leaveMaximized();
    });
}

Task<> DesktopMiniWindow::leaveMaximized() {
    co_await desktop_.becomeFree();
    exit();
}

Task<> DesktopMiniWindow::enter(QSize video) {
    if (isEntering_)
        co_return;
    isEntering_ = true;
    shape_ = miniWindowAspect(video);
    // Whoever comes back at once, as when a room is entered anew, comes from the same window.
    if (!isActive_ && !std::exchange(isRestoring_, false)) {
        // The order matters: becoming free ends the maximised state, and only the free window has
        // the place to return to.
        wasMaximized_ = desktop_.isMaximized();
        co_await desktop_.becomeFree();
        before_ = desktop_.place();
    }
    if (!isEntering_) {
        // Its video has gone meanwhile.
        if (wasMaximized_)
            desktop_.toggleMaximized();
        co_return;
    }
    const bool isThere = desktop_.setOnTop(true) && desktop_.becomeMini(shape_, miniWidth);
    isEntering_ = false;
    if (!isThere) {
        logLine(QStringLiteral("[PiP] 进入桌面小窗失败: 系统不允许"));
        restore();
    }
    if (std::exchange(isActive_, isThere) != isThere)
        emit changed();
}

void DesktopMiniWindow::follow(QSize video) {
    const QSize shape = miniWindowAspect(video);
    if (isActive_ && !video.isEmpty() && std::exchange(shape_, shape) != shape)
        desktop_.becomeMini(shape, miniWidth);
}

void DesktopMiniWindow::exit() {
    isEntering_ = false;
    if (!std::exchange(isActive_, false))
        return;
    restore();
    emit changed();
}

// While this waits in keepSize(), enter() may clear isRestoring_ and take over. The window is then
// not maximised here, and the place and state noted earlier stay valid for the next way back.
Task<> DesktopMiniWindow::restore() {
    isRestoring_ = true;
    desktop_.endMini();
    const bool isFree = desktop_.setOnTop(false);
    const bool isBack = desktop_.setPlace(before_);
    if (!isFree || !isBack)
        logLine(QStringLiteral("[PiP] 退出桌面小窗失败: 系统不允许"));
    co_await desktop_.keepSize();
    if (std::exchange(isRestoring_, false) && wasMaximized_)
        desktop_.toggleMaximized();
}
