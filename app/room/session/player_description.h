#pragma once

#include "app/room/session/room_state.h"

#include <QVariantMap>

/// The address of one's own choice of quality, in place of the room's.
struct OwnQualitySource {
    QString url;
    QMap<QString, QString> headers;

    bool operator==(const OwnQualitySource&) const = default;
};

/// What a room's player plays.
struct PlayerDescription {
    int episode = 0;
    /// Stays the same when the film gets a new address.
    QString film;
    /// So does this, which also tells apart films that differ only after a "?".
    QString filmId;
    QString url;
    /// Instead of an address: it is still being looked for, or there will never be one.
    bool isAddressPending = false;
    QString addressProblem;
    QMap<QString, QString> headers;
    QString audioUrl;
    Json subtitles = Json::array();
    QString title;
    QVariantList playlist;
    /// The film lies on a drive where sub-titles may be, too.
    bool canPickDriveSubtitle = false;
    /// None is the beginning.
    std::optional<milliseconds> start;

    /// By their names: their addresses run out with the film's, and those that are loaded stay.
    bool hasSubtitlesOf(const PlayerDescription& other) const;
    /// The film goes on at the address that it had, with its sub-titles; the new ones are for later.
    void keepAddressOf(const PlayerDescription& playing);
    void takeAddressAway();

    /// Another key asks for a new player.
    QString key(int rebuilds) const;
    /// With the same signature there is nothing new for the player that is there.
    QString signature(int rebuilds) const;
    /// In the names of PlayerParameters.
    QVariantMap parameters() const;
};

PlayerDescription describePlayer(const RoomState& state, const std::optional<OwnQualitySource>& ownQuality);

struct SavedPlace {
    int episode = 0;
    milliseconds position{};
};
/// Where a player of this episode starts by itself. A member starts a little later: the owner goes on
/// meanwhile.
std::optional<milliseconds> startOfEpisode(bool isOwner, int episode, SavedPlace saved);
