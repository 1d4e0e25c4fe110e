#pragma once

#include "platform/clock/clock.h"

#include <optional>

/// What a player core does at one moment.
struct PlayerCoreState {
    bool playing = false;
    /// The player waits for data.
    bool buffering = false;
    /// Playback reached the natural end of the media; a connection that broke off does not count.
    bool completed = false;
    milliseconds position{0};
    /// 0 until the player knows it.
    milliseconds duration{0};
    /// A stream that has no length and no other place to go to.
    bool isLive = false;
    /// How far the media is loaded; only the mpv core tells.
    milliseconds buffered{0};
    /// On the core's own scale: see BasePlayerCore::fullVolume().
    double volume = 1.0;
    double rate = 1.0;
    /// False for media that is only to be heard.
    bool hasPicture = true;
    std::optional<int> videoWidth;
    std::optional<int> videoHeight;

    bool operator==(const PlayerCoreState&) const = default;
};
