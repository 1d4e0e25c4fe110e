/*
 * Passes the system's media wishes to the bound player, and that player's state to the system.
 * While none is bound, wishes do nothing and the position reads 0. Calls from any other player are
 * ignored, so one that is released late cannot end the session of its successor.
 */
#include "app/player/page/audio_controller.h"

AudioController::AudioController()
    : session_([this] { return player_ ? actions_.position() : 0ms; }) {
    connect(&session_, &MediaSession::playPauseWanted, this, [this](std::optional<bool> playing) {
        // No value means the key toggles. A wish for the state that already holds is dropped.
        const bool wanted = playing.value_or(!isPlaying_);
        if (player_ && wanted != isPlaying_)
            actions_.setPlaying(wanted);
    });
    connect(&session_, &MediaSession::seekWanted, this, [this](milliseconds position) {
        if (player_)
            actions_.seek(position);
    });
    connect(&session_, &MediaSession::nextWanted, this, [this] {
        if (player_)
            actions_.next();
    });
    connect(&session_, &MediaSession::previousWanted, this, [this] {
        if (player_)
            actions_.previous();
    });
}

void AudioController::bindPlayer(const QObject* player, Actions actions) {
    player_ = player;
    actions_ = std::move(actions);
}

void AudioController::updateNowPlaying(const QObject* player, const NowPlaying& playing) {
    if (player != player_)
        return;
    isPlaying_ = playing.isPlaying;
    session_.publish(playing);
}

// The last position changes only for the bound player. From 10 s to 12 s is no jump yet, to 13 s
// is one.
void AudioController::notePosition(const QObject* player, milliseconds position) {
    // Reports come several times a second, whoever sought.
    if (player == player_ && std::chrono::abs(position - std::exchange(position_, position)) > 2s)
        session_.tellJump();
}

void AudioController::releasePlayer(const QObject* player) {
    if (player != player_)
        return;
    player_ = nullptr;
    session_.end();
}
