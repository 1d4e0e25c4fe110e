#pragma once

#include "app/admin/figures/figures_page.h"

/// How many people registered, on which days, and who they are. Owned by its view.
class RegistrationStatsPage : public FiguresPage {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString registeredToday READ registeredToday NOTIFY changed)
    Q_PROPERTY(QString allUsers READ allUsers NOTIFY changed)
    /// Those who registered in the days that are shown, and those who were active in them.
    Q_PROPERTY(QString newUsers READ newUsers NOTIFY changed)
    Q_PROPERTY(QString activeUsers READ activeUsers NOTIFY changed)
    /// Each with "label", "amount" and "share" (0 to 1, of the busiest day).
    Q_PROPERTY(QVariantList days READ days NOTIFY changed)
    /// Each with "name", "email" and "createdAt".
    Q_PROPERTY(QVariantList recentUsers READ recentUsers NOTIFY changed)

public:
    RegistrationStatsPage()
        : FiguresPage({"/api/users/stats", 31, "加载统计数据失败: ", "网络错误: "}) {}

    const QString& registeredToday() const { return registeredToday_; }
    const QString& allUsers() const { return allUsers_; }
    const QString& newUsers() const { return newUsers_; }
    const QString& activeUsers() const { return activeUsers_; }
    const QVariantList& days() const { return days_; }
    const QVariantList& recentUsers() const { return recentUsers_; }

private:
    void take(const Json& reply, const DayRange& days) override;

    QString registeredToday_;
    QString allUsers_;
    QString newUsers_;
    QString activeUsers_;
    QVariantList days_;
    QVariantList recentUsers_;
};
