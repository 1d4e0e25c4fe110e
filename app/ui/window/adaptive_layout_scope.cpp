#include "app/ui/window/adaptive_layout_scope.h"

namespace {

constexpr int leastWideSide = 600;

bool isWide(const QQuickWindow* window) {
    return window && std::min(window->width(), window->height()) >= leastWideSide;
}

} // namespace

bool isWideLayout(const QQuickItem& item) { return isWide(item.window()); }

AdaptiveLayoutScope::AdaptiveLayoutScope(QObject* owner)
    : QObject(owner) {
    if (auto* item = qobject_cast<QQuickItem*>(owner)) {
        connect(item, &QQuickItem::windowChanged, this, &AdaptiveLayoutScope::follow);
        follow(item->window());
    } else {
        follow(qobject_cast<QQuickWindow*>(owner));
    }
}

void AdaptiveLayoutScope::follow(QQuickWindow* window) {
    if (window_)
        disconnect(window_, nullptr, this, nullptr);
    window_ = window;
    if (window) {
        connect(window, &QWindow::widthChanged, this, &AdaptiveLayoutScope::measure);
        connect(window, &QWindow::heightChanged, this, &AdaptiveLayoutScope::measure);
    }
    measure();
}

void AdaptiveLayoutScope::measure() {
    if (isWideLayout_ == isWide(window_))
        return;
    isWideLayout_ = !isWideLayout_;
    emit isWideLayoutChanged();
}
