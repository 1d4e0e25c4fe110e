#pragma once

#include "app/core/screen.h"
#include "app/room/lobby/room_card.h"
#include "app/ui/lists/loading.h"

/// The rooms that somebody is watching in at this moment, for administrators. Owned by its view.
class ActiveRoomsAdminPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(Loading* loading READ loading CONSTANT)
    /// The fullest one first.
    Q_PROPERTY(PagedListModel* rooms READ rooms CONSTANT)
    Q_PROPERTY(int roomCount READ roomCount NOTIFY changed)
    Q_PROPERTY(qint64 totalOnline READ totalOnline NOTIFY changed)
    Q_PROPERTY(qint64 mostOnline READ mostOnline NOTIFY changed)

public:
    Loading* loading() { return &loading_; }
    PagedListModel* rooms() { return &rooms_; }
    int roomCount() const { return int(rooms_.cards().size()); }
    qint64 totalOnline() const;
    qint64 mostOnline() const { return roomCount() > 0 ? rooms_.cards().front().onlineCount : 0; }

    Q_INVOKABLE void load();
    /// Somebody else's private room opens with its code only.
    Q_INVOKABLE void openRoom(int row);
    Q_INVOKABLE void askForCode() { joinByCode(); }

signals:
    void changed();

private:
    void opened() override { load(); }
    Task<> joinByCode();
    Task<> explainPrivateRoom(QString name, QString owner);

    Loading loading_;
    RoomCards rooms_{this};
};
