#pragma once

#include "app/player/core/media_source.h"
#include "platform/async/task.h"
#include "platform/clock/clock.h"

class VanteloVideoPlayerState;

/// What the host of a player drives it with. It lives as long as its player; hosts that may outlive one keep
/// it in a QPointer.
class RoomPlayerHandle : public QObject {
    Q_OBJECT

public:
    explicit RoomPlayerHandle(VanteloVideoPlayerState& player);

    /// Something is open and has not failed. Before that there is no place to go on from.
    bool isOpen() const;
    /// The same, whether or not it has failed since.
    bool hasOpened() const;
    /// Stays true while the player waits for data, also over a broken connection.
    bool isPlaying() const;
    bool isBuffering() const;
    /// The film is over; a pause or a connection that broke off is something else.
    bool hasEnded() const;
    /// At this very moment, not at the last report.
    milliseconds position() const;
    /// The person chose another place, and the player is not there yet.
    bool isSeeking() const;
    milliseconds duration() const;
    /// A stream without a length or another place to go to: everybody sees what is on now.
    bool isLive() const;
    /// The host of the film no longer takes its address.
    bool isRefused() const;
    /// It could not be opened since that host is in trouble, which often passes.
    bool isHostAway() const;
    /// Asks whether it is in trouble now, also once the film has played.
    Task<bool> findWhetherHostIsAway();
    /// The film plays, but the sound that lies at an address of its own is missing.
    bool isSoundMissing() const;
    /// The sound and the media's own subtitles that are on, as their lists call them.
    struct TrackNames {
        QString sound;
        QString subtitles;
    };
    TrackNames trackNames() const;
    /// Stays with what is on where none is called like this.
    void chooseTracks(const TrackNames& names);
    /// Seconds of the film in one second, as it plays now.
    double speed() const;
    /// Where the film's picture lies in the player; all of it before the film is known.
    QRectF picture() const;
    /// Whether the picture runs well enough to be moved to the position of a room's owner.
    bool hasConfirmedFrame() const;

    Task<> play();
    Task<> pause();
    /// Stands still until it is let go; meanwhile it counts as waiting for data.
    void hold(bool isHeld);
    /// Done when playback goes on at the new place.
    Task<> seekTo(milliseconds position);
    Task<> setSpeed(double speed);
    /// Multiplies the speed by so little that nobody needs to know, to keep in step with other players.
    void setPace(double pace);

    /// What plays now, with the headers and the sound that go with it: for casting and downloads.
    MediaSource source() const;

    /// The player has the whole list of episodes and switches between them.
    bool isPlaylistMode() const;
    int currentEpisodeIndex() const;
    /// Empty outside a playlist.
    QString currentEpisodeName() const;
    Task<> playNextEpisode();
    Task<> jumpToEpisode(int index);

    /// What the person picked on a cloud drive: "url", "title", and if need be "fid", "headers", "language".
    Task<> addDriveSubtitle(QVariantMap picked);

    /// Stops and releases the player, once.
    Task<> releaseCore();

private:
    VanteloVideoPlayerState& player_;
};
