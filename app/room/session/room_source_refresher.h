#pragma once

#include "app/library/video_sources.h"
#include "app/room/record/room_api.h"
#include "app/room/session/room_player.h"

/// Keeps the addresses of a room's episodes good: asks for new ones when they have run out or the player
/// fails, and takes over those that others have found. How a source renews stands in its VideoSource.
class RoomSourceRefresher : public QObject {
    Q_OBJECT

public:
    /// The room's service, as RoomApi knows it.
    struct Service {
        std::function<Task<RoomApi::Renewal>(QString kind, int episode, bool isForced)> renew;
        std::function<Task<>(QString kind, RoomApi::Addresses found)> share;
    };

    RoomSourceRefresher(Clock& clock, RoomState& state, RoomPlayer& player, RoomQualityController& quality,
                        const VideoSources& sources, Service service);

    /// Before the first film: one whose address is known to have run out gets a new one first.
    Task<> renewStaleEpisode();
    /// Once it plays: where the service renews, it looks whether that is needed.
    Task<> letServiceCheck();
    /// True when the message was about new addresses of this room's kind, and has been dealt with.
    bool onRefreshBroadcast(const Json& message);
    void onPlayerFailure();

private:
    /// A list may hold episodes of several sources. Nothing where addresses last.
    std::optional<VideoSource::Renewal> renewalOf(int episode) const;
    std::optional<VideoSource::Renewal> renewal() const { return renewalOf(state_.episodeIndex()); }
    Json currentResourceSignature() const;
    QString originOf(int episode) const;
    /// The film plays, or nobody can help it: the next failure is a new one.
    void forgetFailures();
    void playNewAddress(const QString& reason);

    Task<> renew(VideoSource::Renewal renewal, bool isForced);
    /// False when the service should try.
    Task<bool> renewHere(VideoSource::Renewal renewal, bool isForced);
    Task<> renewByService(VideoSource::Renewal renewal, bool isForced);
    /// The other episodes whose addresses have run out, too, so that they are good when their turn comes.
    Task<> renewOthers(VideoSource::Renewal renewal);
    /// Gives the episode, or -1 when it has no new address.
    Task<int> renewOther(VideoSource::Renewal renewal, int episode);
    /// Tells the room.
    Task<> share(QString kind, std::vector<int> episodes);

    Clock& clock_;
    RoomState& state_;
    RoomPlayer& player_;
    RoomQualityController& quality_;
    const VideoSources& sources_;
    Service service_;
    Timer retryInPlace_;
    /// Where episodes come from that can never be played here.
    QSet<QString> hopeless_;
    /// When the player got its last new address, unless it has failed since.
    std::optional<milliseconds> renewedAt_;
    bool hasRenewed_ = false;
    bool hasRetriedInPlace_ = false;
};
