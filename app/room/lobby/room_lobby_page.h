#pragma once

#include "app/core/screen.h"
#include "app/room/lobby/room_card.h"
#include "app/room/record/room_api.h"
#include "platform/async/latest_run.h"

/// The "房间" section of the home page: the way into a room, one's own rooms and those that are open to all.
/// Owned by its view.
class RoomLobbyPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Until the first load has ended.
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    Q_PROPERTY(bool isRefreshing READ isRefreshing NOTIFY changed)
    /// Why nothing is shown; empty while one's own rooms are.
    Q_PROPERTY(QString errorText READ errorText NOTIFY changed)
    /// The first few of each; the page of all has the rest.
    Q_PROPERTY(PagedListModel* myRooms READ myRooms CONSTANT)
    Q_PROPERTY(int myRoomCount READ myRoomCount NOTIFY changed)
    Q_PROPERTY(PagedListModel* publicRooms READ publicRooms CONSTANT)
    Q_PROPERTY(bool hasPublicRooms READ hasPublicRooms NOTIFY changed)

public:
    bool isLoading() const { return isLoading_; }
    bool isRefreshing() const { return isRefreshing_; }
    QString errorText() const { return lists_.myRooms.empty() ? errorText_ : QString(); }
    PagedListModel* myRooms() { return &myRooms_; }
    int myRoomCount() const { return int(lists_.myRooms.size()); }
    PagedListModel* publicRooms() { return &publicRooms_; }
    bool hasPublicRooms() const;

    /// What is on screen stays until the new lists are there.
    Task<> loadRooms();
    Q_INVOKABLE void refresh() { loadRooms(); }
    Q_INVOKABLE void retry();
    Q_INVOKABLE void joinByCode(const QString& code);
    /// All of them; with a code that room is chosen there.
    Q_INVOKABLE void openRoomList(bool isPublic, const QString& preselectedCode = {});

signals:
    void changed();

private:
    void opened() override;

    RoomApi::Lists lists_;
    RoomCards myRooms_{this};
    RoomCards publicRooms_{this};
    LatestRun latest_;
    bool isLoading_ = true;
    bool isRefreshing_ = false;
    QString errorText_;
};
