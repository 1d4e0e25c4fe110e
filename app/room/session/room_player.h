#pragma once

#include "app/player/page/player_parameters.h"
#include "app/player/page/room_player_handle.h"
#include "app/room/session/player_event_gate.h"
#include "app/room/session/room_quality_controller.h"

#include <QPointer>

/// The room's player: decides what it plays, when another one is needed, and hears only the newest. The page
/// draws one for `key` with `parameters` and hands it over with adopt().
class RoomPlayer : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of a room page")
    Q_PROPERTY(QString key READ key NOTIFY keyChanged)
    Q_PROPERTY(QVariantMap parameters READ parameters NOTIFY parametersChanged)

public:
    RoomPlayer(Clock& clock, RoomState& state, SnapshotRequestTracker& tracker,
               RoomQualityController& quality);

    struct Wish {
        /// Where the rules say, when there is none.
        std::optional<milliseconds> start;
        bool playing = true;
        /// A new player also for the same address.
        bool isForced = false;
        /// Goes on bringing the new player to where the room is.
        bool keepsTracking = false;
    };
    /// Builds the player for the current episode, unless nothing has changed.
    void initPlayerForEpisode(Wish wish);
    void initPlayerForEpisode() { initPlayerForEpisode(Wish()); }

    struct Rebuild {
        QString reason;
        /// A new player also for the same address.
        bool isForced = true;
        bool keepsTracking = false;
        /// Several may ask for the same thing at once.
        bool skipsDuplicate = false;
        /// Where and how it played, when there is none.
        std::optional<bool> playing;
        std::optional<milliseconds> position;
    };
    /// The same episode in a new player, from where it was.
    void rebuildPlayer(Rebuild rebuild);

    const QString& key() const { return key_; }
    const QVariantMap& parameters() const { return parameters_; }
    /// The page's player is there; nothing is open in it yet.
    Q_INVOKABLE void adopt(PlayerParameters* player, RoomPlayerHandle* handle);

    RoomPlayerHandle* handle() const { return handle_; }
    bool isReady() const { return handle_ && state_.player.ready; }
    /// Where the film is at this moment.
    milliseconds position() const { return isReady() ? handle_->position() : gate_.lastPosition(); }
    bool isPlaying() const { return gate_.lastPlaying(); }
    bool hasPlayer() const { return gate_.generation() > 0; }

    /// Plays or pauses now, or once the player is ready.
    void applyRemotePlaying(bool playing);
    /// For good.
    Task<> release();

signals:
    /// Another key: the page needs a new player.
    void keyChanged();
    void parametersChanged();
    void ready();
    void bufferingEnded();
    /// Twice a second, while there is a player.
    void ticked();
    void positionReached(milliseconds position);
    void playingChanged(bool playing);

    // What the person does.
    void playPause(bool playing);
    void seekStarted();
    void seekSettled(milliseconds position);
    void speedChanged(double speed);
    void episodeWanted(int index);
    /// The player's own words, also about its failures.
    void told(const QString& text);

private:
    void startPlayer(const PlayerDescription& player, const Wish& wish);
    void onPlayerReady();
    void watchBuffering();

    RoomState& state_;
    SnapshotRequestTracker& tracker_;
    RoomQualityController& quality_;
    Clock& clock_;
    PlayerEventGate gate_;
    Timer watch_;
    QString key_;
    QString signature_;
    QVariantMap parameters_;
    int rebuilds_ = 0;
    int trackedEpisode_ = -1;
    QPointer<PlayerParameters> player_;
    QPointer<RoomPlayerHandle> handle_;
    std::optional<bool> pendingPlayCommand_;
    bool wasBuffering_ = false;
    Json lastRebuild_;
    std::optional<milliseconds> lastRebuildAt_;
};
