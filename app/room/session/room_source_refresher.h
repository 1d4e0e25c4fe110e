#pragma once

#include "app/room/session/room_player.h"

/// Where a room's episodes come from, when their addresses are good for a while only.
enum class RoomSourceKind { none, quark, netdisk, bilibili };
RoomSourceKind sourceKindOf(const Json& room);

/// The ways to renew the addresses of a room, brought by the features of the sources. App-wide.
class RoomSourceRenewals : public QObject {
    Q_OBJECT

public:
    /// Asks the service for new addresses. They reach everyone in the room as a message.
    using Renew = std::function<Task<>(QString roomCode, int episode)>;

    void add(RoomSourceKind kind, Renew renew) { byKind_[kind] = std::move(renew); }
    Renew find(RoomSourceKind kind) const { return byKind_.value(kind); }

private:
    QMap<RoomSourceKind, Renew> byKind_;
};

/// Takes over new addresses of a room's episodes, and asks for them when a player fails.
class RoomSourceRefresher : public QObject {
    Q_OBJECT

public:
    RoomSourceRefresher(Clock& clock, RoomState& state, RoomPlayer& player, RoomQualityController& quality,
                        const RoomSourceRenewals& renewals);

    /// True when the message was about new addresses of this room's kind, and has been dealt with.
    bool onRefreshBroadcast(const Json& message);
    /// The player's own words; some tell that it cannot play.
    void onPlayerEvent(const QString& text);

private:
    Json currentResourceSignature() const;
    Task<> renew(RoomSourceKind kind);

    RoomState& state_;
    RoomPlayer& player_;
    RoomQualityController& quality_;
    const RoomSourceRenewals& renewals_;
    Timer retryInPlace_;
    bool hasRenewed_ = false;
    bool hasRetriedInPlace_ = false;
};
