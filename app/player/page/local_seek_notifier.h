#pragma once

#include "platform/clock/clock.h"

/// Tells others of the person's own seeks. A run of quick ones ends in a single settled(), for the last.
class LocalSeekNotifier : public QObject {
    Q_OBJECT

public:
    explicit LocalSeekNotifier(Clock& clock)
        : settle_(clock, [this] { emit settled(target_); }) {}

    void begin() {
        settle_.stop();
        emit begun();
    }
    void report(milliseconds target, bool settlesLater = false) {
        begin();
        target_ = target;
        emit positionChosen(target, settlesLater);
        if (settlesLater)
            settle_.once(600ms);
        else
            emit settled(target);
    }

signals:
    void begun();
    void positionChosen(milliseconds target, bool settlesLater);
    void settled(milliseconds target);

private:
    Timer settle_;
    milliseconds target_{};
};
