#pragma once

#include "app/player/core/base_player_core.h"

/// Stands in for a player that is not there yet or cannot start: it does nothing, and says why when something
/// is to be opened.
class MissingPlayerCore : public BasePlayerCore {
    Q_OBJECT

public:
    explicit MissingPlayerCore(QString reason = QStringLiteral("播放器无法启动"))
        : reason_(std::move(reason)) {}

    Task<> open(MediaSource) override {
        throw Failure(reason_);
        co_return;
    }
    Task<> play() override { return readyTask(); }
    Task<> pause() override { return readyTask(); }
    Task<> seek(milliseconds) override { return readyTask(); }
    Task<> setRate(double) override { return readyTask(); }
    Task<> setVolume(double) override { return readyTask(); }
    Task<> stop() override { return readyTask(); }
    Task<bool> reopenAt(milliseconds) override { return readyTask(false); }
    Task<> dispose() override { return readyTask(); }
    bool stablePlaybackReached() const override { return false; }
    QString displayName() const override { return QStringLiteral("None"); }
    PlayerCoreFeatures features() const override { return {}; }
    MpvHandle* videoOutput() const override { return nullptr; }

private:
    QString reason_;
};
