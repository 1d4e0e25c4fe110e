/*
 * Backs the QML page of offline downloads: it hands out the app's one DownloadsController and
 * works out its busy flag from it at each read, passing on the controller's change signal once the
 * page has opened.
 */
#pragma once

#include "app/core/screen.h"
#include "app/library/downloads/downloads_controller.h"

/// Everything that can be watched without a network, and what is still on its way.
class OfflineDownloadsPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(DownloadsController* downloads READ downloads CONSTANT)
    Q_PROPERTY(bool isBusy READ isBusy NOTIFY changed)

public:
    DownloadsController* downloads() const { return &app<DownloadsController>(); }
    // An episode whose page is still being searched (resolving) does not count as busy.
    bool isBusy() const {
        return downloads()->hasAny(DownloadStatus::waiting) ||
               downloads()->hasAny(DownloadStatus::downloading);
    }
    Q_INVOKABLE void pauseAll() { downloads()->pauseAll(); }

signals:
    void changed();

private:
    void opened() override {
        connect(downloads(), &DownloadsController::changed, this, &OfflineDownloadsPage::changed);
    }
};
