/*
 * Watches the key presses of the window it sits in. begin() arms it for one button, the filter
 * moves the focus there on Tab and records the items the focus came from, and goBack() returns
 * along that record.
 */
#include "app/ui/overlays/key_detour.h"

#include <QKeyEvent>
#include <QQuickWindow>

void KeyDetour::begin(QQuickItem* button) {
    end();
    button_ = button;
    wasTaken_ = false;
}

// The order matters: goBack() reads button_, so it has to run before the pointer is cleared.
void KeyDetour::end() {
    goBack();
    button_ = nullptr;
}

void KeyDetour::itemChange(ItemChange change, const ItemChangeData& data) {
    QQuickItem::itemChange(change, data);
    if (change != ItemSceneChange)
        return;
    if (window_)
        window_->removeEventFilter(this);
    // This is null when the item leaves its scene, and then no filter is installed.
    window_ = data.window;
    if (window_)
        window_->installEventFilter(this);
}

// Returning true swallows the key, so the window does not act on it as well.
bool KeyDetour::eventFilter(QObject*, QEvent* event) {
    if (event->type() != QEvent::KeyPress || !button_)
        return false;
    const int key = static_cast<QKeyEvent*>(event)->key();
    if (button_->hasActiveFocus()) {
        const bool leadsBack = key == Qt::Key_Tab || key == Qt::Key_Backtab || key == Qt::Key_Escape;
        if (leadsBack)
            goBack();
        return leadsBack;
    }
    QQuickItem* focused = window_->activeFocusItem();
    const bool isWriting = focused && focused->flags().testFlag(ItemAcceptsInputMethod);
    if (key != Qt::Key_Tab || wasTaken_ || isWriting || !button_->isVisible())
        return false;
    // From the focused item outwards to the root, so that goBack() meets the nearest one first
    // that is still visible and enabled.
    before_.clear();
    for (; focused; focused = focused->parentItem())
        before_.emplace_back(focused);
    wasTaken_ = true;
    button_->forceActiveFocus(Qt::TabFocusReason);
    return true;
}

void KeyDetour::goBack() {
    if (!button_ || !button_->hasActiveFocus())
        return;
    for (const QPointer<QQuickItem>& item : before_) {
        if (item && item->isVisible() && item->isEnabled())
            return item->forceActiveFocus(Qt::TabFocusReason);
    }
}
