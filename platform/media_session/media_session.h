#pragma once

#include "platform/clock/clock.h"

/// What plays, as the desktop shows it beside its own buttons and for the keys of a keyboard.
struct NowPlaying {
    QString id;
    QString title;
    QString album;
    QString artist;
    /// 0 when there is no end, and nothing to seek in.
    milliseconds duration{0};
    bool isPlaying = false;
    bool canSeek = false;
    bool canPlayNext = false;
    bool canPlayPrevious = false;
    double rate = 1;

    bool operator==(const NowPlaying&) const = default;
};

/// The client among the players of the desktop. Where a system has no such service it does nothing.
class MediaSession : public QObject {
    Q_OBJECT

public:
    explicit MediaSession(std::function<milliseconds()> position);
    ~MediaSession() override;

    void publish(const NowPlaying& playing);
    /// Playback goes on somewhere else; the desktop counts along by itself otherwise.
    void tellJump();
    /// Nothing plays any more.
    void end();

signals:
    void playPauseWanted(std::optional<bool> playing);
    void nextWanted();
    void previousWanted();
    void seekWanted(milliseconds position);

private:
    struct Service;
    std::unique_ptr<Service> service_;
    std::function<milliseconds()> position_;
};
