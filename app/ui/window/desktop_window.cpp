#include "app/ui/window/desktop_window.h"

#include "app/core/quit_client.h"
#include "app/ui/window/initial_window_size.h"
#include "platform/window/system_menu.h"

#include <QGuiApplication>
#include <QQuickItem>
#include <QScreen>
#include <QtGui/private/qhighdpiscaling_p.h>
#include <qpa/qplatformwindow.h>

namespace {
constexpr milliseconds betweenSaves = 1s;
constexpr QSize leastMini{240, 100};

/// The toolkit goes on as if a mouse rested where a finger was, and forgets the piece that it took the finger
/// from to scroll. Both would stay lit.
class FingerTraces : public QObject {
public:
    using QObject::QObject;

    bool eventFilter(QObject* window, QEvent* event) override {
        const bool isEnd = event->type() == QEvent::TouchEnd || event->type() == QEvent::TouchCancel;
        if (!isEnd && event->type() != QEvent::TouchUpdate)
            return false;
        auto* const touch = static_cast<QTouchEvent*>(event);
        for (const QEventPoint& finger : touch->points())
            if (QObject* const piece = touch->exclusiveGrabber(finger); piece && !touched_.contains(piece))
                touched_ << piece;
        if (!isEnd)
            return false;
        QCoreApplication::postEvent(window, new QEvent(QEvent::Leave));
        for (const QPointer<QObject>& piece : std::exchange(touched_, {}))
            if (piece)
                QCoreApplication::postEvent(piece, new QHoverEvent(QEvent::HoverLeave, {}, {}, QPointF()));
        return false;
    }

private:
    QList<QPointer<QObject>> touched_;
};
} // namespace

void DesktopWindow::manage(QQuickWindow* window) {
    window_ = window;
    window->setMinimumSize(minimumSize.toSize());
    if (const QScreen* screen = window->screen()) {
        const QRect room = screen->availableGeometry();
        const QSizeF wanted = computeInitialWindowSize(room.size(), loadSavedWindowSize(preferences_));
        // On a small screen the title bar would lie above its edge.
        QRect place({}, wanted.toSize().boundedTo(room.size()));
        place.moveCenter(room.center());
        window->setGeometry(place);
        // The system would tell only once the window is open, and pages are built before that.
        window->contentItem()->setSize(place.size());
    }
    window->installEventFilter(new FingerTraces(window));
    connect(window, &QWindow::windowStateChanged, this, &DesktopWindow::readState);
    // A host tells nothing of its window's state; each change of it changes the size.
    connect(window, &QWindow::widthChanged, this, &DesktopWindow::readState);
    for (const auto sizeChanged : {&QWindow::widthChanged, &QWindow::heightChanged}) {
        connect(window, sizeChanged, this, &DesktopWindow::keepSize);
        connect(window, sizeChanged, this, &DesktopWindow::saveSizeSoon);
        // The system resizes by any edge; the width decides.
        connect(window, sizeChanged, this, [this] { shapeTimer_.once(0ms); });
    }
    // By then it may be no more than a plain window, half destroyed.
    const QWindow* const plain = window;
    connect(window, &QWindow::visibleChanged, this, [this, plain](bool isVisible) {
        if (!isVisible && sizeTimer_.isActive())
            saveSize(*plain);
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
    if (isMini())
        return;
    if (host())
        host()->setMaximized(!isMaximized_);
    else if (window_)
        window_->setWindowStates(window_->windowStates() ^ Qt::WindowMaximized);
}

Task<> DesktopWindow::becomeFree() {
    if (host()) {
        host()->setFullScreen(false);
        if (host()->isMaximized())
            host()->setMaximized(false);
        readState();
        co_return;
    }
    // One after the other: out of full screen a maximised window is maximised first, which is not its free size.
    for (const Qt::WindowState state : {Qt::WindowFullScreen, Qt::WindowMaximized}) {
        if (!window_ || !window_->windowStates().testFlag(state))
            continue;
        const QSize covering = window_->size();
        window_->setWindowStates(window_->windowStates().setFlag(state, false));
        // The window manager gives the old size back in its own time, or has none to give.
        for (int tries = 0; tries < 25 && window_ && window_->size() == covering; ++tries)
            co_await clock_.wait(20ms);
    }
}

QRect DesktopWindow::place() {
    if (host()) {
        const HostWindow::Place place = host()->place();
        return {place.x, place.y, place.width, place.height};
    }
    return window_ ? window_->geometry() : QRect();
}

bool DesktopWindow::setPlace(const QRect& place) {
    if (!window_ || place.isEmpty())
        return false;
    if (host())
        return host()->setPlace({place.x(), place.y(), place.width(), place.height()});
    window_->setGeometry(place);
    return true;
}

Task<> DesktopWindow::keepSize() {
    if (!QGuiApplication::platformName().startsWith(QLatin1String("wayland")))
        co_return;
    // The system cuts a new size down to the picture that it has, which is the old one for a frame or two,
    // and it would be told only once.
    for (int frame = 0; frame < 4 && window_; ++frame) {
        co_await doneWithin(clock_, nextSignal(window_.data(), &QQuickWindow::frameSwapped), 100ms);
        if (QPlatformWindow* const handle = window_ ? window_->handle() : nullptr) {
            handle->setGeometry(handle->geometry());
            window_->requestUpdate();
        }
    }
}

bool DesktopWindow::setInnerSize(QSize size) {
    if (!window_)
        return false;
    if (!host()) {
        window_->resize(size);
        return true;
    }
    QRect outer = place();
    outer.setSize(outer.size() + (size - window_->size()) * window_->devicePixelRatio());
    return setPlace(outer);
}

bool DesktopWindow::setOnTop(bool isOnTop) {
    if (host())
        return host()->setOnTop(isOnTop);
    if (window_)
        window_->setFlag(Qt::WindowStaysOnTopHint, isOnTop);
    return window_;
}

bool DesktopWindow::becomeMini(QSize shape, int width) {
    if (!window_ || shape.isEmpty())
        return false;
    miniShape_ = shape;
    // The size that it has now says nothing about the new shape.
    shapeTimer_.stop();
    window_->setMinimumSize(leastMini);
    emit stateChanged();
    return setInnerSize(miniSize(width));
}

void DesktopWindow::endMini() {
    miniShape_ = {};
    if (window_)
        window_->setMinimumSize(minimumSize.toSize());
    emit stateChanged();
}

QSize DesktopWindow::miniSize(int width) const {
    const int height = width * miniShape_.height() / miniShape_.width();
    // The lower edge, where the controls are, stays on the screen.
    const int most = window_->screen() ? window_->screen()->availableSize().height() * 9 / 10 : height;
    return height > most ? QSize(most * miniShape_.width() / miniShape_.height(), most)
                         : QSize(width, height);
}

void DesktopWindow::keepMiniShape() {
    if (!isMini() || !window_ || isMaximized_ || isFullScreen_)
        return;
    const QSize shaped = miniSize(window_->width());
    if (window_->size() != shaped)
        setInnerSize(shaped);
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

void DesktopWindow::saveSize(const QWindow& window) {
    sizeTimer_.stop();
    if (!isMaximized_ && !isFullScreen_ && !isMini())
        storeWindowSize(preferences_, window.size());
}
