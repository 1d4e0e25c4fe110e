#pragma once

#include "app/player/core/base_player_core.h"
#include "app/player/core/tests/test_media.h"
#include "tests/support/wait_for.h"

inline constexpr PlayerCore allCores[] = {PlayerCore::mediaKit, PlayerCore::videoPlayer, PlayerCore::fvp};

/// A player of the kind that a test is about, with a clock of its own.
struct TestPlayer {
    explicit TestPlayer(PlayerCore kind = PlayerCore::mediaKit)
        : folder(testMediaFolder())
        , core(createPlayerCore(kind, clock)) {
        QObject::connect(core.get(), &BasePlayerCore::completedStream, [this](bool completed) {
            if (completed)
                ++completions;
        });
        QObject::connect(core.get(), &BasePlayerCore::bufferingStream, [this](bool buffering) {
            if (buffering)
                ++waits;
        });
    }
    void open(const QString& address, std::optional<milliseconds> start = {},
              QMap<QString, QString> headers = {}) {
        waitFor(core->open({.url = address, .headers = headers, .start = start}));
    }
    const PlayerCoreState& state() const { return core->state(); }
    bool reaches(milliseconds position) {
        return waitUntil([&] { return state().position >= position && state().position < position + 4s; });
    }
    /// The same for a player whose waits are long: its clock runs faster than ours.
    template <class Condition> bool soon(Condition condition) {
        return waitUntil([&] {
            clock.advance(20ms);
            return condition();
        });
    }

    TestClock clock;
    QString folder;
    std::unique_ptr<BasePlayerCore> core;
    int completions = 0;
    int waits = 0;
};
