#pragma once

#include "app/core/screen.h"
#include "app/player/page/room_player_handle.h"

/// The film of a page whose address may change on the way: for another quality, or since the one before has
/// run out. The player goes on at the same place and speed, and stays paused if it was. A member of the
/// page's class, which calls `noteAddress` when a host has given it one, and `holdPlace` before it chooses
/// another:
///
///     VanteloVideoPlayer {
///         startPosition: page.film.startPosition
///         autoPlay: page.film.isPlayingNext
///         onPlayerCreated: handle => page.film.player = handle
///         onInitialized: page.film.noteOpened()
///         onFailed: page.film.noteFailure()
///         onSpeedChanged: speed => page.film.noteSpeed(speed)
///     }
class ContinuedFilm : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the page of the video")
    Q_PROPERTY(RoomPlayerHandle* player READ player WRITE setPlayer NOTIFY changed)
    /// Where the player is to begin, in milliseconds, and whether it plays then.
    Q_PROPERTY(double startPosition READ startPosition NOTIFY changed)
    Q_PROPERTY(bool isPlayingNext READ isPlayingNext NOTIFY changed)

public:
    explicit ContinuedFilm(const Screen& page, QObject* parent = nullptr)
        : QObject(parent)
        , page_(page) {}

    /// Before there is a player.
    void startAt(milliseconds position);
    double startPosition() const { return double(start_.count()); }
    bool isPlayingNext() const { return !resume_ || resume_->isPlaying; }
    double speed() const { return speed_; }
    RoomPlayerHandle* player() const { return player_; }
    void setPlayer(RoomPlayerHandle* player);

    /// The next address goes on where this one is.
    void holdPlace();
    /// A host has just given the address.
    void noteAddress();

    Q_INVOKABLE void noteSpeed(double speed);
    /// The player has opened the address: it goes on where the one before was.
    Q_INVOKABLE void noteOpened() { resumePlayback(); }
    /// Nothing plays any more: the next address goes on where this one broke off.
    Q_INVOKABLE void noteFailure() { breakOff(); }

signals:
    void changed();
    /// The address has run out, as they do after some hours. The page asks for another one.
    void addressEnded();

protected:
    AppContext& context() const { return page_.context(); }

private:
    struct Resume {
        milliseconds position;
        bool isPlaying;
        double speed;
    };

    void goOnAt(milliseconds position, bool isPlaying);
    Task<> resumePlayback();
    Task<> breakOff();

    const Screen& page_;
    QPointer<RoomPlayerHandle> player_;
    milliseconds start_{};
    /// What the next address is to go on with; none once one has.
    std::optional<Resume> resume_;
    double speed_ = 1;
    milliseconds givenAt_{};
};
