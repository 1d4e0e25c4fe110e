#include "app/ui/window/desktop_window.h"

#include "app/core/quit_client.h"
#include "app/ui/window/initial_window_size.h"
#include "platform/window/system_menu.h"

#include <QGuiApplication>
#include <QQuickItem>
#include <QScreen>
#include <QtGui/private/qhighdpiscaling_p.h>

namespace {
constexpr milliseconds betweenSaves = 1s;
}

void DesktopWindow::manage(QQuickWindow* window) {
    window_ = window;
    window->setMinimumSize(minimumSize.toSize());
    if (const QScreen* screen = window->screen()) {
        const QRect room = screen->availableGeometry();
        QRect place({}, computeInitialWindowSize(room.size(), loadSavedWindowSize(preferences_)).toSize());
        place.moveCenter(room.center());
        window->setGeometry(place);
        // The system would tell only once the window is open, and pages are built before that.
        window->contentItem()->setSize(place.size());
    }
    connect(window, &QWindow::windowStateChanged, this, &DesktopWindow::readState);
    // A host tells nothing of its window's state; each change of it changes the size.
    connect(window, &QWindow::widthChanged, this, &DesktopWindow::readState);
    connect(window, &QWindow::widthChanged, this, &DesktopWindow::saveSizeSoon);
    connect(window, &QWindow::heightChanged, this, &DesktopWindow::saveSizeSoon);
    connect(window, &QWindow::visibleChanged, this, [this](bool isVisible) {
        if (!isVisible && sizeTimer_.isActive())
            saveDesktopWindowSize();
    });
    readState();
    emit stateChanged();
}

HostWindow* DesktopWindow::host() {
    if (!host_ && window_ && !window_->isTopLevel())
        host_ = HostWindow::around(window_->winId());
    return host_.get();
}

void DesktopWindow::readState() {
    const bool isFullScreen =
        host() ? host()->isFullScreen() : window_->windowStates().testFlag(Qt::WindowFullScreen);
    if (isFullScreen != isFullScreen_) {
        isFullScreen_ = isFullScreen;
        emit stateChanged();
    }
    setWindowMaximized(host() ? host()->isMaximized()
                              : window_->windowStates().testFlag(Qt::WindowMaximized));
}

void DesktopWindow::setWindowMaximized(bool isMaximized) {
    if (isMaximized == isMaximized_)
        return;
    isMaximized_ = isMaximized;
    emit stateChanged();
}

void DesktopWindow::setFullscreenFlag(bool isVideoFullScreen) {
    if (isVideoFullScreen == isVideoFullScreen_)
        return;
    isVideoFullScreen_ = isVideoFullScreen;
    emit stateChanged();
}

void DesktopWindow::setFullScreen(bool isFullScreen) {
    if (host())
        host()->setFullScreen(isFullScreen);
    else if (window_)
        window_->setWindowStates(window_->windowStates().setFlag(Qt::WindowFullScreen, isFullScreen));
}

void DesktopWindow::close() {
    // A window within a host's does not close by itself.
    if (window_ && !window_->close())
        quitClient();
}

void DesktopWindow::minimize() {
    if (host())
        host()->minimize();
    else if (window_)
        window_->setWindowStates(window_->windowStates() | Qt::WindowMinimized);
}

void DesktopWindow::toggleMaximized() {
    if (host())
        host()->setMaximized(!isMaximized_);
    else if (window_)
        window_->setWindowStates(window_->windowStates() ^ Qt::WindowMaximized);
}

void DesktopWindow::startMove() {
    if (!window_ || isFullScreen_)
        return;
    if (host())
        host()->startMove();
    else
        window_->startSystemMove();
}

void DesktopWindow::startResize(int edges) {
    if (!window_ || isFullScreen_ || isMaximized_)
        return;
    if (host())
        host()->startResize(edges);
    else
        window_->startSystemResize(Qt::Edges(edges));
}

void DesktopWindow::showSystemMenu(QPointF place) {
    static const QStringList withMenu{"xcb", "windows"};
    if (!window_ || !withMenu.contains(QGuiApplication::platformName()))
        return;
    const QPoint pixels = QHighDpi::toNativePixels(window_->mapToGlobal(place).toPoint(), window_->screen());
    openSystemMenu(window_->winId(), pixels.x(), pixels.y());
}

void DesktopWindow::saveSizeSoon() {
    // Resizing gives a stream of changes, and the one that maximises comes before the new state. So it
    // waits a little; the last size is always among those saved.
    if (!sizeTimer_.isActive())
        sizeTimer_.once(betweenSaves);
}

void DesktopWindow::saveDesktopWindowSize() {
    sizeTimer_.stop();
    if (window_ && !isMaximized_ && !isFullScreen_)
        storeWindowSize(preferences_, window_->size());
}
