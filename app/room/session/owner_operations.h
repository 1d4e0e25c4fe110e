#pragma once

#include "app/room/channel/room_channel.h"
#include "app/room/session/remote_seeks.h"

/// What the person does with the player, told to the room when he owns it. A member's own actions stay with
/// his player. An owner may sit at several machines: the one that did something last leads, and the others go
/// along.
class OwnerOperations : public QObject {
    Q_OBJECT

public:
    OwnerOperations(Clock& clock, RoomChannel& channel, RoomState& state, SnapshotRequestTracker& tracker,
                    RoomPlayer& player, RemoteSeeks& seeks);

    /// After a break, how the owner's film runs.
    void tellState();
    /// A line in the chat about what the owner did.
    void say(const QString& line);
    /// True when this machine goes along with news of the film: those of another one of the owner's, or its own
    /// word when that comes back after older ones.
    bool follow(const Json& snapshot);

signals:
    /// Every position of the player.
    void positionReached(milliseconds position);

private:
    void onPlayingChanged(bool playing);
    void onUserPlayPause(bool playing);
    void onLocalPosition(milliseconds position);
    void onSeekChosen(milliseconds target);
    void onLocalSeek(milliseconds target, milliseconds position);
    void tellChosenSeek();
    bool sendSeek(milliseconds position);
    /// It shows moving pictures, at the place where the person wants it.
    bool isFilmRunning() const;
    void onSpeedChanged(double speed);
    bool sendSpeed();
    void sendPlayPause(bool playing);
    /// Where the film will be when the service hears of it.
    milliseconds positionOnArrival() const;
    bool send(const char* operation, milliseconds position);

    Clock& clock_;
    RoomChannel& channel_;
    RoomState& state_;
    SnapshotRequestTracker& tracker_;
    RoomPlayer& player_;
    RemoteSeeks& seeks_;
    /// Nobody knows where to yet.
    bool isSeeking_ = false;
    /// A key that is held chooses thirty times a second.
    Timer seekPause_;
    std::optional<milliseconds> chosenSeek_;
    /// The others may have been quicker at the place of the last jump, and wait for who is late.
    bool isArrivalNews_ = false;
    /// When the person did something here.
    std::optional<milliseconds> steeredAt_;
    struct Heard {
        bool isPlaying;
        milliseconds at;
    };
    /// What the service said last of the room's film.
    std::optional<Heard> heard_;
    /// It has gone along with another machine since it steered itself.
    bool hasFollowed_ = false;
    /// The person has steered without being heard, and the connection is new. To the service, its first word
    /// may come from a machine that was away while another one steered, and has to follow that one; but who
    /// jumps steers.
    bool takesTheLead_ = false;
    /// What the room has been told last.
    std::optional<bool> lastSentPlaying_;
    std::optional<double> lastSentSpeed_;
    std::optional<milliseconds> lastProgressSentAt_;
};

/// "我将进度调整到了 75:03"
QString seekLine(milliseconds position);
/// "我切换到第 3 集".
QString episodeLineOfOwner(int number);
