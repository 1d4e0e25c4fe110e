#pragma once

#include "app/admin/figures/figures_page.h"

/// How the service does: its people, their rooms and clients, and what went wrong. Owned by its view.
class ObservabilityDashboardPage : public FiguresPage {
    Q_OBJECT
    QML_ELEMENT
    /// As dashboard_figures.h describes them.
    Q_PROPERTY(QVariantList metrics READ metrics NOTIFY changed)
    Q_PROPERTY(QVariantList sections READ sections NOTIFY changed)

public:
    ObservabilityDashboardPage()
        : FiguresPage({"/api/admin/observability", 31, "加载运营看板失败: ", "网络错误: "}) {}

    const QVariantList& metrics() const { return metrics_; }
    const QVariantList& sections() const { return sections_; }

private:
    void take(const Json& reply, const DayRange& days) override;

    QVariantList metrics_;
    QVariantList sections_;
};
