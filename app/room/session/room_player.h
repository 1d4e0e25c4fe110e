#pragma once

#include "app/player/page/player_parameters.h"
#include "app/player/page/room_player_handle.h"
#include "app/room/session/player_event_gate.h"
#include "app/room/session/room_quality_controller.h"

#include <QPointer>

/// The room's player: decides what it plays, when another one is needed, and hears only of the newest film.
/// The page draws one for each `instance` with `parameters` and hands it over with adopt().
class RoomPlayer : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of a room page")
    /// 0 while there is none.
    Q_PROPERTY(int instance READ instance NOTIFY instanceChanged)
    Q_PROPERTY(QVariantMap parameters READ parameters NOTIFY parametersChanged)

public:
    RoomPlayer(Clock& clock, RoomState& state, SnapshotRequestTracker& tracker,
               RoomQualityController& quality);

    /// What stands in the way of opening an episode.
    struct Obstacle {
        /// A new address is on its way; openAddress() comes then.
        bool isAddressPending = false;
        /// There will never be one.
        QString problem;
    };
    /// Asked before each episode that is opened.
    std::function<Obstacle()> obstacle = [] { return Obstacle(); };

    struct Wish {
        /// Where the rules say, when there is none.
        std::optional<milliseconds> start;
        bool playing = true;
        /// A new player also for the same address.
        bool isForced = false;
        /// The same address once more.
        bool isAnotherTry = false;
        /// Goes on bringing the new player to where the room is.
        bool keepsTracking = false;
        /// The film that plays may only stand at another place of the list, or have another address. It goes
        /// on as it is while nothing speaks against the one that it has.
        bool isSameFilm = false;
    };
    /// Builds the player for the current episode, unless nothing has changed.
    void initPlayerForEpisode(Wish wish);
    void initPlayerForEpisode() { initPlayerForEpisode(Wish()); }

    struct Rebuild {
        QString reason;
        /// A new player also for the same address.
        bool isForced = true;
        bool keepsTracking = false;
        /// Where and how it played, when there is none.
        std::optional<bool> playing;
        std::optional<milliseconds> position;
    };
    /// The same episode in a new player, from where it was.
    void rebuildPlayer(Rebuild rebuild);
    /// The film's address has changed, or is there at last: for whoever needs another one.
    void openAddress(const QString& reason);
    /// Opens the film once more where it was, playing.
    void tryAgain();
    /// The room has another address for the film than the one that was opened.
    bool hasNewerAddress() const;

    int instance() const { return instance_; }
    const QVariantMap& parameters() const { return parameters_; }
    /// Stays the same when the film gets a new address.
    const QString& film() const { return described_.film; }
    /// The page's player is there; nothing is open in it yet.
    Q_INVOKABLE void adopt(PlayerParameters* player, RoomPlayerHandle* handle);

    RoomPlayerHandle* handle() const { return handle_; }
    bool isReady() const { return handle_ && state_.player.ready; }
    /// Where the film is at this moment; none before there is a player, when the saved place counts.
    std::optional<milliseconds> place() const;
    milliseconds position() const;
    bool isPlaying() const { return gate_.lastPlaying(); }
    bool hasPlayer() const { return gate_.generation() > 0; }
    /// Everybody sees what is on now: it has no place, and no speed but its own.
    bool isLive() const { return isReady() && handle_->isLive(); }

    /// Where what others saw live has an end, before the place where the room is, it is over, and only its last
    /// moments are left: the player then says so, and this is true. Other films only end early.
    bool endBroadcastIfOver(milliseconds roomsPlace);

    /// A film that has failed counts as playing, since nobody has paused it, until it is clear that nothing
    /// helps.
    void giveUp();
    bool hasFailed() const { return hasFailed_ || gaveUpAt_; }
    bool hasGivenUp() const { return gaveUpAt_.has_value(); }
    /// It plays, or does so again as soon as it can: nobody has paused it. What the owner leaves standing for
    /// long would surprise the others.
    bool isToPlay() const;

    /// Plays or pauses now, or once the player is ready.
    void applyRemotePlaying(bool playing);
    /// For good.
    Task<> release();

signals:
    /// The page needs a new player.
    void instanceChanged();
    /// Another film, or the same one from another address, in a new player or in the one that is there.
    void keyChanged();
    void parametersChanged();
    void ready();
    void bufferingEnded();
    void ended();
    /// Twice a second, while there is a player.
    void ticked();
    void positionReached(milliseconds position);
    void playingChanged(bool playing);

    // What the person does.
    void playPause(bool playing);
    void seekStarted();
    /// One of a run of quick seeks: the film is on its way.
    void seekChosen(milliseconds target);
    /// A run of quick seeks is over. The film may have gone on from its target meanwhile.
    void seekSettled(milliseconds target, milliseconds position);
    void speedChanged(double speed);
    void episodeWanted(int index);
    void retryWanted();
    /// The player that is there decodes in another way from now on.
    void decoderChanged();
    /// The host of the film may have refused its address: then only another one helps.
    void failed(bool isRefused);
    /// The film plays without the sound that belongs to it.
    void soundMissing();

private:
    /// The same film from where it is, playing unless somebody has paused it.
    Wish wishToGoOn() const;
    void startPlayer(const PlayerDescription& player, const Wish& wish);
    /// The film that plays stands there now.
    void takeList(const PlayerDescription& player);
    /// They have new addresses, which those of a person's own quality need, too.
    void takeSubtitles(const QVariant& subtitles);
    /// Nothing speaks against the address that was opened last.
    bool isAddressGood() const;
    /// A film at another address needs no new player, which would take its time.
    bool canPlayerGoOnWith(const PlayerDescription& player, const Wish& wish) const;
    void listenToPlayer();
    void onPlayerReady();
    void onPlaying(int generation, bool playing);
    void onEnded();
    void watchBuffering();

    RoomState& state_;
    SnapshotRequestTracker& tracker_;
    RoomQualityController& quality_;
    Clock& clock_;
    PlayerEventGate gate_;
    Timer watch_;
    int instance_ = 0;
    bool isReleased_ = false;
    PlayerDescription described_;
    QString key_;
    QString signature_;
    QVariantMap parameters_;
    int rebuilds_ = 0;
    int trackedEpisode_ = -1;
    QPointer<PlayerParameters> player_;
    QPointer<RoomPlayerHandle> handle_;
    std::optional<bool> pendingPlayCommand_;
    /// Chosen in the player before, for the one that takes its place.
    RoomPlayerHandle::TrackNames tracks_;
    /// Where the film began because somebody had been there before.
    std::optional<milliseconds> savedStart_;
    /// The film that is known to be live.
    QString broadcast_;
    bool wasBuffering_ = false;
    bool hasFailed_ = false;
    bool isSoundMissing_ = false;
    milliseconds openedAt_{};
    /// When it was clear that nothing helps a film that nobody had paused.
    std::optional<milliseconds> gaveUpAt_;
};
