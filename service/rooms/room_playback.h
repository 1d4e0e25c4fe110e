#pragma once

#include <QElapsedTimer>
#include <QJsonObject>

/// Where the film of one room is. Its owner reports; between two reports the position runs on by itself.
/// Every change gives it a new version.
class RoomPlayback {
public:
    RoomPlayback(int episode, qint64 positionMs)
        : episode_(episode)
        , position_(positionMs) {}

    int episode() const { return episode_; }
    qint64 position() const {
        return playing_ ? position_ + qint64(double(sinceReport_.elapsed()) * speed_) : position_;
    }
    bool isPlaying() const { return playing_; }

    void report(qint64 position) {
        position_ = position;
        sinceReport_.start();
        ++version_;
    }
    void play(qint64 position) {
        playing_ = true;
        report(position);
    }
    /// "owner" when the owner did it, which the others then follow.
    void pause(qint64 position, const QString& reason) {
        playing_ = false;
        pausedReason_ = reason;
        report(position);
    }
    void setSpeed(double speed) {
        const qint64 now = position();
        speed_ = speed;
        report(now);
    }
    void switchEpisode(int episode) {
        episode_ = episode;
        report(0);
    }

    QJsonObject state() const {
        QJsonObject state{{"version", version_},
                          {"playing", playing_},
                          {"speed", speed_},
                          {"position", position()},
                          {"episode", episode_}};
        if (!playing_)
            state["paused_reason"] = pausedReason_;
        return state;
    }

private:
    qint64 version_ = 1;
    int episode_;
    qint64 position_;
    bool playing_ = false;
    double speed_ = 1;
    QString pausedReason_ = QStringLiteral("nobody");
    QElapsedTimer sinceReport_;
};
