#pragma once

#include "app/player/core/base_player_core.h"

/// A player without media that does at once what it is told, and remembers it.
class FakeCore : public BasePlayerCore {
public:
    Task<> open(MediaSource source) override {
        openingBefore.cancel();
        openingBefore = Completer<>();
        last = source;
        calls << QStringLiteral("open %1 %2").arg(source.url).arg(source.start.value_or(0ms) / 1s);
        reach(source.start.value_or(0ms));
        if (source.url.contains(slow))
            co_await openingBefore.task();
        if (source.url.contains("broken"))
            throw Failure("没有这个文件");
        if (source.url.contains("empty"))
            emit failed("视频无法播放");
        state_.duration = 100min;
        setPlaying(source.autoPlay);
    }
    Task<> play() override {
        if (isHostGone)
            throw Failure("没有网络");
        setPlaying(true);
        co_return;
    }
    Task<> pause() override {
        setPlaying(false);
        return readyTask();
    }
    Task<> seek(milliseconds position) override {
        calls << QStringLiteral("seek %1").arg(position / 1s);
        return readyTask();
    }
    Task<> setRate(double rate) override {
        state_.rate = rate;
        return readyTask();
    }
    Task<> setVolume(double volume) override {
        state_.volume = volume;
        return readyTask();
    }
    Task<> stop() override {
        calls << "stop";
        openingBefore.cancel();
        setPlaying(false);
        return readyTask();
    }
    Task<bool> reopenAt(milliseconds position) override {
        calls << QStringLiteral("reopen %1").arg(position / 1s);
        setPlaying(true);
        co_return true;
    }
    Task<> setShaders(QStringList files) override {
        calls << QStringLiteral("shaders %1").arg(files.size());
        return readyTask();
    }
    Task<> dispose() override { return readyTask(); }
    bool stablePlaybackReached() const override { return true; }
    QString displayName() const override { return "Fake"; }
    PlayerCoreFeatures features() const override { return {.shaders = true}; }
    MpvHandle* videoOutput() const override { return nullptr; }

    void reach(milliseconds position) {
        state_.position = position;
        emit positionStream(position);
    }
    void setPlaying(bool playing) {
        state_.playing = playing;
        emit playingStream(playing);
    }
    QStringList takeCalls() { return std::exchange(calls, {}); }

    QStringList calls;
    MediaSource last;
    bool isHostGone = false;
    /// What addresses have in them that never open.
    QString slow = QStringLiteral("slow");

private:
    Completer<> openingBefore;
};
