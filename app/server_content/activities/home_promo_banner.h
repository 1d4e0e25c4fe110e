#pragma once

#include "app/core/screen.h"
#include "app/server_content/activities/dynamic_ui_service.h"
#include "platform/async/latest_run.h"

/// What the service wants to tell at the top of the lobby, until the person closes it. Owned by its view.
class HomePromoBanner : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// For DynamicUiBlockRenderer; invalid while there is nothing to show.
    Q_PROPERTY(QVariant block READ block NOTIFY changed)

public:
    QVariant block() const;
    Q_INVOKABLE void run(const QVariant& action);

    Task<> load(bool force = false);
    Q_INVOKABLE void dismiss();

signals:
    void changed();

private:
    void opened() override;
    const DynamicUiBlock* wanted() const;
    QString dismissalKey(const DynamicUiBlock& block) const;
    bool isDismissed(const DynamicUiBlock& block) const;

    QString slot_ = QStringLiteral("home_promo_slot");
    std::optional<DynamicUiConfig> config_;
    LatestRun latest_;
    bool isLoading_ = false;
    /// By the person, until the service is asked again; one that can be dismissed stays away for longer.
    bool isClosed_ = false;
};
