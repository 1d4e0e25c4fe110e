#pragma once

#include "app/core/app_context.h"
#include "platform/media_session/media_session.h"

/// Tells the system what plays, and hands the wishes that come from there to the player that is on. App-wide.
class AudioController : public QObject {
    Q_OBJECT

public:
    /// What the system's keys do: the same as the buttons on screen, with the same rights.
    struct Actions {
        std::function<void(bool playing)> setPlaying;
        std::function<void(milliseconds)> seek;
        std::function<void()> next;
        std::function<void()> previous;
        std::function<milliseconds()> position;
    };

    static AudioController& of(AppContext& context) {
        auto* existing = context.find<AudioController>();
        return existing ? *existing : context.add<AudioController>();
    }

    AudioController();

    /// The newest player takes over from the one before.
    void bindPlayer(const QObject* player, Actions actions);
    /// Of a player that has been replaced it changes nothing.
    void updateNowPlaying(const QObject* player, const NowPlaying& playing);
    /// Every position that it reports.
    void notePosition(const QObject* player, milliseconds position);
    void releasePlayer(const QObject* player);

private:
    const QObject* player_ = nullptr;
    Actions actions_;
    bool isPlaying_ = false;
    milliseconds position_{0};
    MediaSession session_;
};
