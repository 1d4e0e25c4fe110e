#include "app/entry/embedded_view.h"

#include "platform/window/host_window.h"

#include <QEvent>
#include <QGuiApplication>
#include <QQuickWindow>

#include <utility>

EmbeddedView::EmbeddedView(int width, int height) {
    container_.setFlags(Qt::FramelessWindowHint);
    container_.create();
    becomeChildWindow(container_.winId());
    const qreal scale = container_.devicePixelRatio();
    container_.resize(qRound(width / scale), qRound(height / scale));
    connect(&container_, &QWindow::widthChanged, this, &EmbeddedView::fill);
    connect(&container_, &QWindow::heightChanged, this, &EmbeddedView::fill);
    qApp->installEventFilter(this);
}

EmbeddedView::~EmbeddedView() {
    // The window belongs to the application, which may still hold it.
    if (content_)
        content_->setParent(nullptr);
}

void* EmbeddedView::nativeHandle() const { return reinterpret_cast<void*>(container_.winId()); }

void EmbeddedView::redraw() {
    // Shown only now that the host has embedded it: before, it would stand on the screen by itself.
    container_.show();
    if (!content_) {
        redrawWanted_ = true;
    } else if (content_->isExposed()) {
        content_->update();
    } else {
        // The host stays hidden until a frame is drawn, and a hidden window is only drawn when grabbed.
        content_->grabWindow();
        frameDrawn();
    }
}

bool EmbeddedView::eventFilter(QObject* object, QEvent* event) {
    // At this moment the window is not on the screen yet, so it never flashes up outside the host.
    if (object == &container_ && event->type() == QEvent::FocusIn && content_)
        content_->requestActivate();
    if (event->type() == QEvent::Show && !content_) {
        auto* window = qobject_cast<QQuickWindow*>(object);
        if (window && window->isTopLevel())
            adopt(window);
    }
    return false;
}

void EmbeddedView::adopt(QQuickWindow* window) {
    content_ = window;
    window->setParent(&container_);
    fill();
    connect(window, &QQuickWindow::frameSwapped, this, &EmbeddedView::frameDrawn);
    if (std::exchange(redrawWanted_, false))
        QMetaObject::invokeMethod(this, &EmbeddedView::redraw, Qt::QueuedConnection);
}

void EmbeddedView::fill() {
    if (content_)
        content_->setGeometry(0, 0, container_.width(), container_.height());
}

void EmbeddedView::frameDrawn() {
    if (const auto callback = std::exchange(frameCallback_, {}))
        callback();
}
