/*
 * Shows reports about rooms and lets an administrator process them. A changed filter loads the
 * list anew through load, and processReport starts openProcessDialog without waiting for it.
 */
#pragma once

#include "app/core/screen.h"
#include "app/room/reports/room_report.h"
#include "app/ui/lists/paged_list.h"

/// What people have reported about rooms. Owned by its view.
class ReportsAdminPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* reports READ reports CONSTANT)
    /// A RoomReport::State, or -1 for all reports.
    Q_PROPERTY(int filter READ filter WRITE setFilter NOTIFY filterChanged)

public:
    PagedListModel* reports() { return &reports_; }
    int filter() const { return filter_; }
    void setFilter(int filter);

    Q_INVOKABLE void processReport(const RoomReport& report) { openProcessDialog(report); }

signals:
    void filterChanged();

private:
    Task<PagedList<RoomReport>::Page> load();
    Task<> openProcessDialog(RoomReport report);

    // Declared before reports_, whose loader reads it, and starts with all reports.
    int filter_ = -1;
    PagedList<RoomReport> reports_{[this](int) { return load(); }, &RoomReport::id, this};
};
