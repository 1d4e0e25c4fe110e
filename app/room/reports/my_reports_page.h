#pragma once

#include "app/core/screen.h"
#include "app/ui/lists/paged_list.h"
#include "platform/text/json.h"

/// What somebody told the service of a room, and what came of it.
class RoomReport {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString roomCode MEMBER roomCode CONSTANT)
    Q_PROPERTY(QString reason MEMBER reason CONSTANT)
    Q_PROPERTY(State state MEMBER state CONSTANT)
    Q_PROPERTY(QString createdAt MEMBER createdAt CONSTANT)
    /// Empty until an administrator has seen to it.
    Q_PROPERTY(QString processedAt MEMBER processedAt CONSTANT)
    Q_PROPERTY(QString adminNote MEMBER adminNote CONSTANT)

public:
    enum State { Pending, Processed, Ignored };
    Q_ENUM(State)

    QString id, roomCode, reason, createdAt, processedAt, adminNote;
    State state = Pending;
};

RoomReport readRoomReport(const Json& record);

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
