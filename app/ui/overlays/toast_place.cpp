#include "app/ui/overlays/toast_place.h"

#include "app/ui/overlays/focus_layer.h"

#include <QQuickWindow>
#include <QtQuick/private/qquicktextedit_p.h>
#include <QtQuick/private/qquicktextinput_p.h>

namespace {

constexpr double toastMargin = 16;

struct InUse {
    /// What no toast may lie on.
    std::vector<QRectF> kept;
    /// Fields that may be written in next.
    std::vector<QRectF> fields;
};

bool isTextField(const QQuickItem* item) {
    const bool isText =
        qobject_cast<const QQuickTextInput*>(item) || qobject_cast<const QQuickTextEdit*>(item);
    return isText && item->flags().testFlag(QQuickItem::ItemAcceptsInputMethod);
}

void collect(const QQuickItem* item, QRectF seen, InUse& found) {
    if (!item->isVisible() || item->opacity() == 0)
        return;
    // The bounding rectangle of a field is that of its text.
    const auto area = [&] { return item->mapRectToScene({{}, item->size()}) & seen; };
    if (item->clip())
        seen = area();
    if (seen.isEmpty())
        return;
    const bool isField = isTextField(item);
    if (item->hasActiveFocus() && (isField || item->inherits("QQuickAbstractButton")))
        found.kept.push_back(area());
    else if (isField)
        found.fields.push_back(area());
    for (const QQuickItem* child : item->childItems()) {
        if (qobject_cast<const ToastFloor*>(child) && child->isVisible())
            found.kept.push_back(area());
        else
            collect(child, seen, found);
    }
}

/// The page, sheet or dialog that is being used: what it covers is in nobody's way.
const QQuickItem* layerInUse(const QQuickWindow* window) {
    for (const QQuickItem* item = window->activeFocusItem(); item; item = item->parentItem())
        if (qobject_cast<const FocusLayer*>(item))
            return item;
    return window->contentItem();
}

} // namespace

double ToastPlace::of(const QQuickItem* toast, double upperEdge) {
    const QQuickWindow* window = toast->window();
    if (!window)
        return 0;
    InUse found;
    collect(layerInUse(window), {{}, window->size()}, found);
    QRectF place(toast->x(), window->height() - toastMargin - toast->height(), toast->width(),
                 toast->height());
    // A pixel less than the margin, which may not come out even.
    const auto lies = [&](const QRectF& area) {
        return area.adjusted(0, 1 - toastMargin, 0, 0).intersects(place);
    };
    bool isMoved = false;
    for (auto below = std::ranges::find_if(found.kept, lies); below != found.kept.end();
         below = std::ranges::find_if(found.kept, lies)) {
        place.moveBottom(below->top() - toastMargin);
        isMoved = true;
    }
    if (isMoved && (place.top() < window->height() / 3.0 || std::ranges::any_of(found.fields, lies)))
        return upperEdge;
    return place.top();
}
