#pragma once

#include "app/core/api_client.h"
#include "app/room/session/owner_operations.h"
#include "platform/async/turns.h"

/// The change from one episode to another: by the owner, who takes the room along, by a member who watches
/// alone, or by the room.
class EpisodeSwitcher : public QObject {
    Q_OBJECT

public:
    EpisodeSwitcher(Clock& clock, ApiClient& api, RoomChannel& channel, RoomState& state, RoomPlayer& player,
                    RemoteSeeks& seeks, OwnerOperations& owner);

    /// Chosen in the room's list, in the player, or reached at the end of the one before.
    void switchEpisodeByUser(int index);
    void onSwitchEpisodeMessage(const Json& message);
    /// Two changes at one moment, as of the list and of the episode, may leave an owner alone with a film: he goes
    /// where the service has said for a while that the room is.
    void joinRoom(const Json& snapshot);
    /// The owner's line "我切换到第 3 集".
    void onOwnersEpisodeLine(int number);
    /// After a break, what the owner changed meanwhile.
    void tellUntoldEpisode();
    bool hasUntoldEpisode() const { return hasUntoldEpisode_; }
    /// The room is there now; a player is still to be built for it.
    void moveTo(int index);

private:
    bool isInList(int index) const;
    void onEpisodeChanged(int index);
    void followRoomTo(int index);
    /// False when there is no connection. One that died in silence takes it, too.
    bool tellRoom(int index);
    Task<> syncEpisodeToServer(int index);

    Clock& clock_;
    ApiClient& api_;
    RoomChannel& channel_;
    RoomState& state_;
    RoomPlayer& player_;
    RemoteSeeks& seeks_;
    OwnerOperations& owner_;
    Turns requests_{1};
    /// The owner has switched, and the service has not answered that it knows.
    bool hasUntoldEpisode_ = false;
    /// Requests that tell the service of an episode.
    int unanswered_ = 0;
    /// Since when the service has named another episode than this machine's.
    std::optional<milliseconds> elsewhereSince_;
};
