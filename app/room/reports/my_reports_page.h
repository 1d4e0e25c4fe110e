#pragma once

#include "app/core/screen.h"
#include "app/room/reports/room_report.h"
#include "app/ui/lists/paged_list.h"

/// The reports that the person has sent. Owned by its view.
class MyReportsPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* reports READ reports CONSTANT)

public:
    PagedListModel* reports() { return &reports_; }
    Q_INVOKABLE void openReportDialog() { reportRoom(); }

private:
    Task<PagedList<RoomReport>::Page> load();
    Task<> reportRoom();

    PagedList<RoomReport> reports_{[this](int) { return load(); }, &RoomReport::id, this};
};
