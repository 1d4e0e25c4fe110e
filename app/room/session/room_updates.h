#pragma once

#include "app/core/auth_session.h"
#include "app/room/session/episode_switcher.h"
#include "app/room/session/room_source_refresher.h"

/// What changes about the room itself while one is in it: who is there, and what is on.
class RoomUpdates : public QObject {
    Q_OBJECT

public:
    RoomUpdates(AuthSession& session, RoomState& state, RoomPlayer& player, EpisodeSwitcher& episodes,
                RoomQualityController& quality, RoomSourceRefresher& refresher)
        : session_(session)
        , state_(state)
        , player_(player)
        , episodes_(episodes)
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
    void takeDetails(const Json& room);
    /// The record may be older than the episode that plays, a message is not.
    void takeFilms(const Json& room, bool isMessage);
    /// With a list comes the episode that everybody is to open. False when it is not said.
    bool openNamedEpisode(const Json& room, const Json& playing, bool isMessage);
    int namedEpisode(const Json& room) const;
    /// Where the message did not say it, the record does.
    void openGuessedEpisode(const Json& room);

    AuthSession& session_;
    RoomState& state_;
    RoomPlayer& player_;
    EpisodeSwitcher& episodes_;
    RoomQualityController& quality_;
    RoomSourceRefresher& refresher_;
    int fetches_ = 0;
    int heard_ = 0;
    /// What has played since a list came without a word about where it begins.
    std::optional<int> guessedEpisode_;
};
