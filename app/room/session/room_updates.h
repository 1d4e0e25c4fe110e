#pragma once

#include "app/core/auth_session.h"
#include "app/room/session/room_source_refresher.h"

/// What changes about the room itself while one is in it: who is there, and what is on.
class RoomUpdates : public QObject {
    Q_OBJECT

public:
    RoomUpdates(AuthSession& session, RoomState& state, RoomPlayer& player, RoomQualityController& quality,
                RoomSourceRefresher& refresher)
        : session_(session)
        , state_(state)
        , player_(player)
        , quality_(quality)
        , refresher_(refresher) {}

    void onOnlineUsersUpdate(const Json& message);
    void onRoomUpdate(const Json& message);
    /// The room may have changed while there was no connection to tell it. True when it plays something else.
    Task<bool> catchUp();
    /// Reads where the episodes come from; of several calls the newest counts.
    Task<> fetchRoomSource();

private:
    Task<Json> readRoom();
    /// The owner's own list is the newest, but others may have renewed its addresses.
    Json ownListWithAddressesOf(const Json& room) const;
    void takeDetails(const Json& room);

    AuthSession& session_;
    RoomState& state_;
    RoomPlayer& player_;
    RoomQualityController& quality_;
    RoomSourceRefresher& refresher_;
    int fetches_ = 0;
    int heard_ = 0;
};
