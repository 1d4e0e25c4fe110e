#pragma once

#include "app/core/screen.h"
#include "platform/web_view/visible_webview.h"

/// What somebody has watched in a year, as the service's own page tells it. Owned by its view.
class AnnualReportPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(VisibleWebview* webview READ webview CONSTANT)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    /// Why there is nothing to see; empty while there may be.
    Q_PROPERTY(QString errorText READ errorText NOTIFY changed)

public:
    VisibleWebview* webview() { return &webview_; }
    bool isLoading() const { return isLoading_; }
    const QString& errorText() const { return errorText_; }

    Q_INVOKABLE void reload() { load(); }
    Task<> load();

signals:
    void changed();

private:
    void opened() override;
    void finish(const QString& errorText = {});

    VisibleWebview webview_;
    QString errorText_;
    bool isLoading_ = false;
};
