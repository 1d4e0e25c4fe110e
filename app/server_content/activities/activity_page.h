#pragma once

#include "app/core/screen.h"
#include "app/server_content/activities/dynamic_ui_service.h"
#include "app/ui/lists/loading.h"

/// A page that the service describes. Owned by its view.
class ActivityPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString configKey MEMBER configKey_)
    /// For whoever writes it: always as it is now.
    Q_PROPERTY(bool preview MEMBER preview_)
    Q_PROPERTY(QString title READ title NOTIFY changed)
    Q_PROPERTY(Loading* loading READ loading CONSTANT)
    /// For DynamicUiBlockRenderer.
    Q_PROPERTY(QVariantList blocks READ blocks NOTIFY changed)
    /// What stands in place of the blocks, its icon, and whether trying again may help.
    Q_PROPERTY(QString message READ message NOTIFY changed)
    Q_PROPERTY(QString messageIcon READ messageIcon NOTIFY changed)
    Q_PROPERTY(bool canRetry READ canRetry NOTIFY changed)

public:
    QString title() const;
    Loading* loading() { return &loading_; }
    QVariantList blocks() const;
    QString message() const { return obstacle().text; }
    QString messageIcon() const { return obstacle().icon; }
    bool canRetry() const { return obstacle().canRetry; }

    Q_INVOKABLE void load(bool force);
    Q_INVOKABLE void run(const QVariant& action);

signals:
    void changed();

private:
    struct Obstacle {
        QString text;
        QString icon;
        bool canRetry = false;
    };

    void opened() override;
    Task<DynamicUiFetchResult> fetch(bool force);
    Obstacle obstacle() const;

    Loading loading_;
    QString configKey_;
    bool preview_ = false;
    DynamicUiFetchResult result_;
};
