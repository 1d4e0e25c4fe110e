#pragma once

#include "platform/async/task.h"
#include "platform/clock/clock.h"

class VanteloVideoPlayerState;

/// What the host of a player drives it with. It lives as long as its player; hosts that may outlive one keep
/// it in a QPointer.
class RoomPlayerHandle : public QObject {
    Q_OBJECT

public:
    explicit RoomPlayerHandle(VanteloVideoPlayerState& player);

    bool isPlaying() const;
    bool isBuffering() const;
    milliseconds position() const;
    milliseconds duration() const;
    /// Whether the picture runs well enough to be moved to the position of a room's owner.
    bool hasConfirmedFrame() const;

    Task<> play();
    Task<> pause();
    Task<> seekTo(milliseconds position);
    Task<> setSpeed(double speed);

    /// The player has the whole list of episodes and switches between them.
    bool isPlaylistMode() const;
    int currentEpisodeIndex() const;
    /// Empty outside a playlist.
    QString currentEpisodeName() const;
    Task<> playNextEpisode();
    Task<> jumpToEpisode(int index);

    /// Stops and releases the player, once.
    Task<> releaseCore();

private:
    VanteloVideoPlayerState& player_;
};
