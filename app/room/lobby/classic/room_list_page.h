#pragma once

#include "app/core/screen.h"
#include "app/room/lobby/room_card.h"
#include "app/room/record/room_api.h"

/// The room tab of the classic home: the rooms that are open to all, and one's own. Owned by its view.
class RoomListPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Nothing has been loaded yet.
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    Q_PROPERTY(bool isRefreshing READ isRefreshing NOTIFY changed)
    /// Why there is nothing to show; later failures leave the lists as they are.
    Q_PROPERTY(QString errorText READ errorText NOTIFY changed)
    Q_PROPERTY(PagedListModel* publicRooms READ publicRooms CONSTANT)
    Q_PROPERTY(PagedListModel* myRooms READ myRooms CONSTANT)
    Q_PROPERTY(int publicRoomCount READ publicRoomCount NOTIFY changed)
    Q_PROPERTY(int myRoomCount READ myRoomCount NOTIFY changed)
    /// Whether the service offers rooms to everybody.
    Q_PROPERTY(bool hasPublicRooms READ hasPublicRooms NOTIFY changed)
    Q_PROPERTY(QString query READ query WRITE setQuery NOTIFY changed)
    /// Rooms that the last load brought for the first time; a few of them, for they arrive with a movement.
    Q_PROPERTY(QStringList newRoomCodes READ newRoomCodes NOTIFY changed)
    /// Videos to begin with, for somebody who has no room.
    Q_PROPERTY(QVariantList starters READ starters NOTIFY changed)

public:
    bool isLoading() const { return isRunning_ && !hasLoaded_; }
    bool isRefreshing() const { return isRunning_ && hasLoaded_; }
    QString errorText() const { return hasLoaded_ ? QString() : errorText_; }
    PagedListModel* publicRooms() { return &publicRooms_; }
    PagedListModel* myRooms() { return &myRooms_; }
    int publicRoomCount() const { return int(publicRooms_.cards().size()); }
    int myRoomCount() const { return int(lists_.myRooms.size()); }
    bool hasPublicRooms() const;
    const QString& query() const { return query_; }
    void setQuery(const QString& query);
    const QStringList& newRoomCodes() const { return newRoomCodes_; }
    QVariantList starters() const;

    /// One at a time. What is asked for meanwhile is one more load afterwards.
    Task<> loadRooms();
    Q_INVOKABLE void refresh() { loadRooms(); }
    Q_INVOKABLE void askForCode() { joinByCode(); }
    Q_INVOKABLE void leaveOrDelete(const QVariantMap& room) { leave(variantToJson(room)); }
    Q_INVOKABLE void createFromStarter(const QVariantMap& entry);

signals:
    void changed();

private:
    void opened() override;
    Task<> joinByCode();
    Task<> leave(Json room);
    void take(RoomApi::Lists lists);
    void showPublicRooms();

    RoomApi::Lists lists_;
    RoomCards publicRooms_{this};
    RoomCards myRooms_{this};
    QString query_;
    QString errorText_;
    QStringList newRoomCodes_;
    bool hasLoaded_ = false;
    bool isRunning_ = false;
    bool isReloadWanted_ = false;
};
