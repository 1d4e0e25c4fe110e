#include "app/ui/overlays/first_choice.h"

#include "app/ui/overlays/focus_layer.h"

#include <QQuickWindow>

namespace {

const QQuickItem* pageAround(const QQuickItem* item) {
    while (item->parentItem() && !qobject_cast<const FocusLayer*>(item))
        item = item->parentItem();
    return item;
}

/// Whether in the page around an item nothing has the focus that somebody could be working on.
bool isFocusFree(const QQuickItem* item) {
    const QQuickItem* page = pageAround(item);
    const QQuickItem* focused = page;
    while (focused->isFocusScope() && focused->scopedFocusItem())
        focused = focused->scopedFocusItem();
    return focused == page || focused->isAncestorOf(item) || !focused->isVisible() || !focused->isEnabled();
}

} // namespace

void FirstChoice::componentComplete() {
    QQuickItem::componentComplete();
    offerSoon();
}

void FirstChoice::itemChange(ItemChange change, const ItemChangeData& data) {
    QQuickItem::itemChange(change, data);
    if (change != ItemVisibleHasChanged)
        return;
    if (data.boolValue)
        offerSoon();
    else if (given_)
        // Not now: what goes may be about to be destroyed.
        QMetaObject::invokeMethod(this, &FirstChoice::withdraw, Qt::QueuedConnection);
}

/// A button that is gone would still be pressed by the next Enter. One on a page that is covered comes back.
void FirstChoice::withdraw() {
    if (given_ && given_->hasFocus() && !given_->isVisible() && pageAround(given_)->isVisible())
        given_->setFocus(false);
}

/// A page that opens, or another view that goes, has first to settle who has the focus.
void FirstChoice::offerSoon() {
    if (isVisible() && isComponentComplete())
        QMetaObject::invokeMethod(this, &FirstChoice::offer, Qt::QueuedConnection);
}

void FirstChoice::offer() {
    QQuickItem* control = stop();
    if (!window() || !isVisible() || !control || !isFocusFree(control))
        return;
    // Through every scope up to the page, which need not be the one on top.
    for (QQuickItem* scope = control; scope && !qobject_cast<FocusLayer*>(scope); scope = scope->parentItem())
        if (scope == control || scope->isFocusScope())
            scope->setFocus(true);
    given_ = control;
}

QQuickItem* FirstChoice::stop() const {
    if (!among_)
        return parentItem();
    QQuickItem* inside = among_->nextItemInFocusChain();
    return among_->isAncestorOf(inside) ? inside : nullptr;
}
