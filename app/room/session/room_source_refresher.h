#pragma once

#include "app/library/video_sources.h"
#include "app/room/record/room_api.h"
#include "app/room/session/room_player.h"

/// Keeps the addresses of a room's episodes good: asks for new ones when they have run out or the player
/// fails, and takes over those that others have found. How a source renews stands in its VideoSource.
class RoomSourceRefresher : public QObject {
    Q_OBJECT

public:
    /// RoomApi::renewEpisode for this room.
    using AskService = std::function<Task<RoomApi::Renewal>(QString kind, int episode, bool isForced)>;

    RoomSourceRefresher(Clock& clock, RoomState& state, RoomPlayer& player, RoomQualityController& quality,
                        const VideoSources& sources, AskService askService);

    /// Before the first film: one whose address is known to have run out gets a new one first.
    Task<> renewStaleEpisode();
    /// Once it plays: where the service renews, it looks whether that is needed.
    Task<> letServiceCheck();
    /// True when the message was about new addresses of this room's kind, and has been dealt with.
    bool onRefreshBroadcast(const Json& message);
    void onPlayerFailure();

private:
    /// Of this room; nothing where addresses last.
    std::optional<VideoSource::Renewal> renewal() const;
    Json currentResourceSignature() const;
    Task<> renew(VideoSource::Renewal renewal, bool isForced);
    /// False when the service should try.
    Task<bool> renewHere(VideoSource::Renewal renewal, bool isForced);
    Task<> renewByService(VideoSource::Renewal renewal, bool isForced);

    Clock& clock_;
    RoomState& state_;
    RoomPlayer& player_;
    RoomQualityController& quality_;
    const VideoSources& sources_;
    AskService askService_;
    Timer retryInPlace_;
    bool hasRenewed_ = false;
    bool hasRetriedInPlace_ = false;
};
