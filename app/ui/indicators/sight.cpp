#include "app/ui/indicators/sight.h"

#include <QQuickWindow>
#include <QtQuick/private/qquickflickable_p.h>

namespace {

bool isInView(const QQuickItem* item) {
    QRectF area = item->boundingRect();
    // What has no size yet is looked at when it has one: until then it may be what its place waits for.
    if (area.isEmpty())
        return true;
    for (const QQuickItem* inside = item; const QQuickItem* around = inside->parentItem(); inside = around) {
        area = inside->mapRectToItem(around, area);
        const bool isEdge = around->clip() || qobject_cast<const QQuickFlickable*>(around);
        if (isEdge && !area.intersects(around->boundingRect()))
            return false;
    }
    return true;
}

} // namespace

void Sight::watch(QQuickItem* item) {
    if (item == item_)
        return;
    if (item_)
        disconnect(item_, nullptr, this, nullptr);
    item_ = item;
    if (item_) {
        connect(item_, &QQuickItem::windowChanged, this, &Sight::watchWindow);
        connect(item_, &QQuickItem::visibleChanged, this, &Sight::look);
    }
    watchWindow(item_ ? item_->window() : nullptr);
    emit itemChanged();
}

void Sight::watchWindow(QQuickWindow* window) {
    if (window_)
        disconnect(window_, nullptr, this, nullptr);
    window_ = window;
    if (window_) {
        connect(window_, &QWindow::visibilityChanged, this, &Sight::look);
        // Where nothing is drawn, nothing has moved into view or out of it.
        connect(window_, &QQuickWindow::afterAnimating, this, &Sight::look);
    }
    look();
}

void Sight::look() {
    const bool isWindowSeen = window_ && window_->isVisible() && window_->visibility() != QWindow::Minimized;
    const bool isSeen =
        isWindowSeen && item_ && item_->isVisible() && item_->opacity() > 0 && isInView(item_);
    if (std::exchange(isSeen_, isSeen) != isSeen)
        emit changed();
}
