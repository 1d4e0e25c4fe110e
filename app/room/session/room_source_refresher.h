#pragma once

#include "app/library/video_sources.h"
#include "app/room/record/room_api.h"
#include "app/room/session/room_player.h"
#include "platform/clock/retries.h"

/// Keeps a room's films playing although their addresses run out: finds new ones, here or with the help of
/// the room's service, and takes over those that others have found. How a source renews stands in its
/// VideoSource.
///
/// A film that plays goes on at the address that it has; a new one waits in the room's record until it is
/// needed. What the player cannot open waits for a new address, and shows that it loads.
class RoomSourceRefresher : public QObject {
    Q_OBJECT

public:
    /// The room's service, as RoomApi knows it.
    struct Service {
        std::function<Task<RoomApi::Renewal>(QString kind, int episode, bool isForced)> renew;
        std::function<Task<>(QString kind, RoomApi::Addresses found)> share;
        /// Whether the line is there. Nobody hears of a failure.
        std::function<Task<bool>()> isThere;
    };

    RoomSourceRefresher(Clock& clock, RoomState& state, RoomPlayer& player, RoomQualityController& quality,
                        const VideoSources& sources, Service service);

    /// Once the first film plays: where the service renews, it looks whether that is needed.
    Task<> letServiceCheck();
    /// True when the message was about new addresses of this room's kind, and has been dealt with.
    bool onRefreshBroadcast(const Json& message);
    /// The room's record was read anew. It may not know yet what was found here.
    void restoreFound();
    /// The same after a break: now the others can hear of it, and a film that broke off can go on.
    void onReconnected();

private:
    /// A new address that the room could not be told of.
    struct Found {
        QString kind;
        /// As it was, with the address that had run out.
        Json before;
        Json entry;
    };

    RoomPlayer::Obstacle obstacle();
    void onPlayerFailure(bool isRefused);
    void onRetry();
    /// A host that has served films here is in trouble; the film goes on once that is over.
    Task<> waitForHost(Json film);
    /// The film plays, or another one does: the next failure is a new one.
    void forgetFailures();

    /// A list may hold episodes of several sources. Nothing where addresses last.
    std::optional<VideoSource::Renewal> renewalOf(int episode) const;
    std::optional<VideoSource::Renewal> renewal() const { return renewalOf(state_.episodeIndex()); }
    AddressState addressStateOf(int episode) const;
    QString originOf(int episode) const;

    /// The player waits for it.
    Task<> findAddress(Json film);
    bool isAwaited(const Json& film) const;
    void openAwaited(const Json& film);
    /// The film goes on meanwhile.
    Task<> findNextAddress(Json film);
    /// False when nobody could be asked.
    Task<bool> renew(Json film);
    /// False when the service should try.
    Task<bool> renewHere(VideoSource::Renewal renewal, Json film);
    Task<bool> renewByService(VideoSource::Renewal renewal, bool isForced);
    /// Those whose turn comes soon.
    Task<> renewFollowing(VideoSource::Renewal renewal);
    Task<std::optional<Found>> renewOther(VideoSource::Renewal renewal, int episode);
    /// Only where the room still has that film with that address.
    bool take(const Found& found);
    /// Tells the room.
    Task<> share(std::vector<Found> found);

    Clock& clock_;
    RoomState& state_;
    RoomPlayer& player_;
    RoomQualityController& quality_;
    const VideoSources& sources_;
    Service service_;
    Timer retryInPlace_;
    /// Why what comes from there can never be played here.
    QHash<QString, QString> hopeless_;
    std::vector<Found> unshared_;
    /// The film that is to play, and the one whose address the player waits for.
    Json film_;
    std::optional<Json> awaited_;
    /// The address that failed last, and the one that is good enough for want of a better one.
    QString failedUrl_;
    bool isRefused_ = false;
    QString lastResort_;
    bool hasRenewed_ = false;
    bool hasRetriedInPlace_ = false;
    /// A film of this host has played, and nobody has heard since that it does not.
    bool hasPlayed_ = false;
    Retries hostRetries_{30s};
    bool hasLookedAhead_ = false;
};
