#include "app/player/page/desktop_mini_window.h"

#include "platform/text/log.h"

#include <QQuickWindow>

#include <numeric>

namespace {
constexpr int miniWidth = 480;
constexpr double widest = 2.39;
} // namespace

QSize miniWindowAspect(QSize video) {
    const double ratio = video.isEmpty() ? 0 : double(video.width()) / video.height();
    if (ratio < 1 / widest || ratio > widest)
        return {16, 9};
    return video / std::gcd(video.width(), video.height());
}

void DesktopMiniWindow::enter(QQuickWindow* window, QSize video) {
    if (!window)
        return;
    aspect_ = miniWindowAspect(video);
    if (!isActive_) {
        window_ = window;
        statesBefore_ = window->windowStates();
        window->setWindowStates(Qt::WindowNoState);
        before_ = window->geometry();
        minimumBefore_ = window->minimumSize();
        connect(window, &QWindow::widthChanged, this, &DesktopMiniWindow::keepAspect);
    }
    window->setMinimumSize({240, 100});
    window->setFlag(Qt::WindowStaysOnTopHint);
    isActive_ = true;
    window->resize(miniWidth, miniWidth * aspect_.height() / aspect_.width());
    emit changed();
}

void DesktopMiniWindow::keepAspect() {
    // The system resizes by the edges as it likes; the height follows.
    if (isActive_)
        window_->setHeight(window_->width() * aspect_.height() / aspect_.width());
}

void DesktopMiniWindow::exit() {
    if (!std::exchange(isActive_, false))
        return;
    if (window_) {
        window_->disconnect(this);
        window_->setFlag(Qt::WindowStaysOnTopHint, false);
        window_->setMinimumSize(minimumBefore_);
        window_->setGeometry(before_);
        window_->setWindowStates(statesBefore_);
    } else {
        logLine(QStringLiteral("[PiP] 退出桌面小窗失败: 窗口已关闭"));
    }
    emit changed();
}
