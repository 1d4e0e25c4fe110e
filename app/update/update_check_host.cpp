/*
 * Starts the check for updates from the window's first drawn frame.
 */
#include "app/update/update_check_host.h"

#include "app/core/app_context.h"
#include "app/update/app_update.h"

#include <QQuickWindow>

void UpdateCheckHost::itemChange(ItemChange change, const ItemChangeData& value) {
    // The window is null when the item leaves a scene. Queued, the check runs in this item's
    // thread.
    if (change == ItemSceneChange && value.window)
        connect(
            value.window, &QQuickWindow::frameSwapped, this,
            [this] { AppContext::of(this).get<AppUpdate>().checkForAppUpdate(); },
            Qt::ConnectionType(Qt::QueuedConnection | Qt::SingleShotConnection));
    QQuickItem::itemChange(change, value);
}
