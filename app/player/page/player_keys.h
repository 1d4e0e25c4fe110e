#pragma once

#include <QtCore/Qt>

#include <optional>

/// What a key does in a player.
enum class PlayerKey {
    playPause,
    forward,
    back,
    volumeUp,
    volumeDown,
    fullscreen,
    escape,
    mute,
    lock,
    brightnessUp,
    brightnessDown,
    help,
    settings,
    episodes,
    chat,
    nextEpisode,
    previousEpisode,
    speed,
};

struct PlayerKeyPress {
    PlayerKey key;
    /// Of PlayerKey::speed.
    double speed = 0;

    bool operator==(const PlayerKeyPress&) const = default;
};

/// Louder and louder, but one pause.
bool goesOnWhileHeld(PlayerKey key);

/// What a player allows at this moment.
struct PlayerKeyRights {
    bool isLocked = false;
    bool canChangeSpeed = true;
    bool canSwitchEpisode = false;
    bool hasChat = false;
};

/// None for a key that means nothing here, or not now.
std::optional<PlayerKeyPress> playerKeyFor(int key, Qt::KeyboardModifiers modifiers,
                                           const PlayerKeyRights& rights);
