#pragma once

#include "app/admin/rooms/admin_room.h"
#include "app/admin/rooms/admin_room_message.h"
#include "app/core/screen.h"
#include "app/ui/lists/filtered_list.h"
#include "app/ui/lists/steady_rows.h"

/// All rooms of the service, for administrators. Owned by its view.
class AdminRoomsPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Those that the filter lets through.
    Q_PROPERTY(PagedListModel* rooms READ rooms CONSTANT)
    Q_PROPERTY(QStringList filters READ filters CONSTANT)
    Q_PROPERTY(QString filter READ filter WRITE setFilter NOTIFY changed)
    /// How many rooms each filter has.
    Q_PROPERTY(QVariantMap counts READ counts NOTIFY changed)
    /// What was said in the room that was asked about last, as adminRoomMessage.
    Q_PROPERTY(QAbstractItemModel* messages READ messages CONSTANT)
    Q_PROPERTY(
        bool includeSystemMessages READ includeSystemMessages WRITE setIncludeSystemMessages NOTIFY changed)

public:
    AdminRoomsPage();

    PagedListModel* rooms() { return &rooms_; }
    static QStringList filters();
    const QString& filter() const { return filter_; }
    void setFilter(const QString& filter);
    QVariantMap counts() const;
    int countForFilter(const QString& filter) const;
    QAbstractItemModel* messages() { return &shownMessages_; }
    bool includeSystemMessages() const { return includeSystemMessages_; }
    void setIncludeSystemMessages(bool include);

    /// Until the rooms are loaded anew.
    Q_INVOKABLE void search(const QString& text);
    Q_INVOKABLE void edit(const AdminRoom& room) { editRoom(room); }
    Q_INVOKABLE void remove(const AdminRoom& room) { deleteRoom(room); }
    Q_INVOKABLE void showMessages(const AdminRoom& room) { showRoomMessages(room); }

    Task<> editRoom(AdminRoom room);
    Task<> deleteRoom(AdminRoom room);
    Task<> showRoomMessages(AdminRoom room);

signals:
    void changed();

private:
    Task<std::vector<AdminRoom>> load();
    Task<std::vector<AdminRoomMessage>> loadMessages(QString roomId);
    void filterMessages();

    FilteredList<AdminRoom> rooms_{[this] { return load(); }, &AdminRoom::id};
    QString filter_ = filters().first();
    /// What the next load looks for; without it, it brings all rooms.
    std::optional<QString> wanted_;
    std::vector<AdminRoomMessage> messages_;
    SteadyRows<AdminRoomMessage> shownMessages_;
    LatestRun latestMessages_;
    bool includeSystemMessages_ = true;
};
