#pragma once

#include "app/core/api_client.h"
#include "app/room/channel/room_channel.h"
#include "app/room/session/remote_seeks.h"

/// Makes a member's player do what the owner's does: reads the service's snapshots of the film.
class RoomSync : public QObject {
    Q_OBJECT

public:
    RoomSync(ApiClient& api, RoomChannel& channel, RoomState& state, SnapshotRequestTracker& tracker,
             RoomPlayer& player, RemoteSeeks& seeks);

    /// An owner follows only the one of his machines where something was done last.
    void applyPlaybackSnapshot(const Json& message, bool isFromOtherDevice);
    /// What older services send in place of snapshots.
    void onVideoControl(const Json& message);
    void onSpeedSync(const Json& message);

    /// The person wants to be where the room is.
    Task<> forceSyncToOwner();
    /// To the place that a line of the owner's names.
    void syncToTypedPosition(const QString& line);
    /// Asks where the film is, unless one watches alone.
    void requestState();
    /// Takes the answer whatever was heard before.
    void requestStateAnew();
    void requestSnapshotIfNeeded();

private:
    struct Snapshot {
        QString operation;
        bool playing = false;
        QString reason;
        std::optional<milliseconds> position;
        std::optional<double> speed;

        /// Also a pause may be nobody's: the owner left, or the service began anew.
        bool isOwnerDriven() const { return playing || reason.isEmpty() || reason == QLatin1String("owner"); }
    };

    void mergeWithAnchor(Snapshot& snapshot);
    void applySnapshot(const Snapshot& snapshot);
    void applyPlayState(const Snapshot& snapshot);
    void alignEpisodeToSnapshot(const Json& episode, std::optional<milliseconds> position);
    void syncTo(milliseconds position);
    Task<> syncOverHttp();

    ApiClient& api_;
    RoomChannel& channel_;
    RoomState& state_;
    SnapshotRequestTracker& tracker_;
    RoomPlayer& player_;
    RemoteSeeks& seeks_;
    qint64 appliedSnapshotVersion_ = 0;
    bool hasSeenSnapshot_ = false;
    /// The person asked to be brought to the owner's place.
    bool isSyncWanted_ = false;
};
