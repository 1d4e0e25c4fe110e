#include "app/ui/overlays/focus_guide.h"

#include <QKeyEvent>
#include <QQuickWindow>
#include <QtQuick/private/qquickflickable_p.h>
#include <QtQuick/private/qquickitemview_p_p.h>

namespace {

void orderRows(QQuickItem* content) {
    const QList<QQuickItem*> rows = content->childItems();
    QList<QQuickItem*> seen = rows;
    std::stable_sort(seen.begin(), seen.end(), [](const QQuickItem* left, const QQuickItem* right) {
        return std::pair(left->y(), left->x()) < std::pair(right->y(), right->x());
    });
    if (seen == rows)
        return;
    for (qsizetype row = 1; row < seen.size(); ++row)
        seen[row]->stackAfter(seen[row - 1]);
}

/// Whether its rows are stops of their own. In other views the current row means something else: a tab that
/// is chosen, or a place inside the one stop that the view is.
bool hasRowsAsStops(const QQuickItemView* view) {
    return view && !view->activeFocusOnTab() && !view->parentItem()->inherits("QQuickContainer");
}

void orderRowsAround(QQuickItem* item) {
    for (; item; item = item->parentItem())
        if (auto* view = qobject_cast<QQuickItemView*>(item); hasRowsAsStops(view))
            orderRows(view->contentItem());
}

QQuickItemView* viewOfRow(const QQuickItem* row) {
    const QQuickItem* content = row->parentItem();
    auto* view = content ? qobject_cast<QQuickItemView*>(content->parentItem()) : nullptr;
    return hasRowsAsStops(view) ? view : nullptr;
}

/// The list whose rows are one stop, when the item lies in one of them.
QQuickItemView* oneStopAround(const QQuickItem* item) {
    for (; item && item->parentItem(); item = item->parentItem()) {
        QQuickItemView* view = viewOfRow(item);
        if (view && view->property("isOneStop").toBool())
            return item == view->headerItem() || item == view->footerItem() ? nullptr : view;
    }
    return nullptr;
}

/// Whoever comes back to such a list comes to the row that they left.
QQuickItem* stopInCurrentRow(const QQuickItemView* view) {
    QQuickItem* row = view->currentItem();
    if (!row || row->activeFocusOnTab())
        return row;
    QQuickItem* stop = row->nextItemInFocusChain();
    return stop && row->isAncestorOf(stop) ? stop : nullptr;
}

/// Whether it lies in a row that its list shows nowhere, and only keeps to use it again.
bool isSpare(const QQuickItem* item) {
    for (; item && item->parentItem(); item = item->parentItem()) {
        auto* view = qobject_cast<QQuickItemView*>(item->parentItem()->parentItem());
        if (!view || !QQuickItemPrivate::get(item)->culled)
            continue;
        const auto* rows = static_cast<const QQuickItemViewPrivate*>(QQuickItemPrivate::get(view));
        const auto isHere = [item](const FxViewItem* row) { return row && row->item == item; };
        if (!isHere(rows->currentItem) && std::ranges::none_of(rows->visibleItems, isHere))
            return true;
    }
    return false;
}

/// A view gives its current row the focus as a program would, which no control shows, and to all of the row,
/// also when only something inside it can be pressed.
void showRow(QQuickItem* row) {
    if (row->activeFocusOnTab()) {
        row->setProperty("focusReason", Qt::TabFocusReason);
        return;
    }
    QQuickItem* inside = row->nextItemInFocusChain();
    if (inside && row->isAncestorOf(inside))
        inside->forceActiveFocus(Qt::TabFocusReason);
}

/// What has the focus once a page has opened or closed was not reached with Tab, and would show it to nobody.
void showControl(QQuickItem* control) {
    const QVariant isShown = control->property("visualFocus");
    if (isShown.isValid() && !isShown.toBool())
        control->setProperty("focusReason", Qt::TabFocusReason);
}

/// How far a view of that length has to move so that `start` to `end` lies in it.
double wayTo(double start, double end, double length) {
    constexpr double margin = 16;
    // A margin would show the edge of the one before.
    if (end - start >= length)
        return start;
    if (start < margin || end - start > length - 2 * margin)
        return start - margin;
    return std::max(0.0, end + margin - length);
}

void scrollTo(QQuickItem* item, QQuickFlickable* view) {
    // One that nobody can scroll follows something else.
    if (!view->isInteractive())
        return;
    const QRectF place = item->mapRectToItem(view, item->boundingRect());
    const auto bounded = [](double wanted, double least, double content, double room) {
        return std::clamp(wanted, least, std::max(least, least + content - room));
    };
    if (view->contentHeight() > view->height())
        view->setContentY(bounded(view->contentY() + wayTo(place.top(), place.bottom(), view->height()),
                                  view->originY() - view->topMargin(),
                                  view->contentHeight() + view->topMargin() + view->bottomMargin(),
                                  view->height()));
    if (view->contentWidth() > view->width())
        view->setContentX(bounded(view->contentX() + wayTo(place.left(), place.right(), view->width()),
                                  view->originX() - view->leftMargin(),
                                  view->contentWidth() + view->leftMargin() + view->rightMargin(),
                                  view->width()));
}

} // namespace

void FocusGuide::itemChange(ItemChange change, const ItemChangeData& data) {
    QQuickItem::itemChange(change, data);
    if (change != ItemSceneChange)
        return;
    if (window_) {
        window_->removeEventFilter(this);
        disconnect(window_, nullptr, this, nullptr);
    }
    window_ = data.window;
    if (!window_)
        return;
    window_->installEventFilter(this);
    // Later: the focus also changes while an item leaves the window, and whoever then gives it back to that
    // item leaves the window with a focus that is gone.
    connect(window_, &QQuickWindow::activeFocusItemChanged, this, &FocusGuide::showFocused,
            Qt::QueuedConnection);
}

bool FocusGuide::eventFilter(QObject*, QEvent* event) {
    if (event->type() == QEvent::MouseButtonPress || event->type() == QEvent::TouchBegin)
        isByKey_ = false;
    if (event->type() != QEvent::KeyPress)
        return false;
    isByKey_ = true;
    const int key = static_cast<QKeyEvent*>(event)->key();
    if (key >= Qt::Key_Left && key <= Qt::Key_Down)
        startAtFocusedRow();
    if (key != Qt::Key_Tab && key != Qt::Key_Backtab)
        return false;
    QQuickItem* focused = window_->activeFocusItem();
    if (!focused)
        return false;
    const bool isForward = key == Qt::Key_Tab;
    orderRowsAround(focused);
    // A list that it comes to may have made its footer first.
    orderRowsAround(focused->nextItemInFocusChain(isForward));
    QQuickItem* const next = focused->nextItemInFocusChain(isForward);
    QQuickItem* stop = next;
    const QQuickItemView* const left = oneStopAround(focused);
    // The chain need not lead back to where it was entered.
    for (int passed = 0; isSpare(stop) || (left && oneStopAround(stop) == left); ++passed) {
        stop = stop->nextItemInFocusChain(isForward);
        if (stop == next || passed == 1000)
            return false;
    }
    if (const QQuickItemView* entered = oneStopAround(stop))
        if (QQuickItem* known = stopInCurrentRow(entered))
            stop = known;
    if (stop == next)
        return false;
    stop->forceActiveFocus(isForward ? Qt::TabFocusReason : Qt::BacktabFocusReason);
    return true;
}

void FocusGuide::showFocused() {
    QQuickItem* focused = window_->activeFocusItem();
    if (!focused)
        return;
    if (focused->property("focusReason").toInt() == Qt::ShortcutFocusReason) {
        // What was unfolded for it has its place only with the next frame.
        connect(window_, &QQuickWindow::afterAnimating, this, &FocusGuide::scrollToFocused,
                Qt::ConnectionType(Qt::UniqueConnection | Qt::SingleShotConnection));
        return window_->update();
    }
    if (!isByKey_)
        return;
    if (viewOfRow(focused)) {
        showRow(focused);
        focused = window_->activeFocusItem();
    }
    showControl(focused);
    scrollToFocused();
}

void FocusGuide::scrollToFocused() {
    QQuickItem* focused = window_->activeFocusItem();
    for (QQuickItem* around = focused ? focused->parentItem() : nullptr; around;
         around = around->parentItem())
        if (auto* view = qobject_cast<QQuickFlickable*>(around))
            scrollTo(focused, view);
}

/// Tab and the mouse move the focus, but not the current row of a view, from which its arrow keys go on.
void FocusGuide::startAtFocusedRow() {
    const QPointer<QQuickItem> focused = window_->activeFocusItem();
    // There the arrows move the cursor.
    if (!focused || focused->flags().testFlag(QQuickItem::ItemAcceptsInputMethod))
        return;
    for (QQuickItem* row = focused; row; row = row->parentItem()) {
        QQuickItemView* view = viewOfRow(row);
        if (!view)
            continue;
        const QPointF middle = row->position() + QPointF(row->width(), row->height()) / 2;
        const int index = view->indexAt(middle.x(), middle.y());
        if (index < 0 || index == view->currentIndex())
            continue;
        isByKey_ = false;
        view->setCurrentIndex(index);
        if (focused && !focused->hasActiveFocus())
            focused->forceActiveFocus(Qt::TabFocusReason);
        isByKey_ = true;
    }
}
