#pragma once

#include "platform/clock/clock.h"

#include <QQmlEngine>

/// The seek of a double tap at the edge of the video: further taps add to it, and a moment after the last one
/// it happens, once.
class TapSeek : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of a player")
    Q_PROPERTY(bool isShown READ isShown NOTIFY changed)
    Q_PROPERTY(int seconds READ seconds NOTIFY changed)

public:
    TapSeek(Clock& clock, std::function<void(milliseconds)> seek)
        : timer_(clock, [this, seek = std::move(seek)] {
            const milliseconds amount = std::exchange(amount_, 0ms);
            emit changed();
            seek(amount);
        }) {}

    bool isShown() const { return amount_ > 0ms; }
    int seconds() const { return int(amount_ / 1s); }
    void start(milliseconds step) {
        step_ = step;
        amount_ = 0ms;
        tap();
    }
    Q_INVOKABLE void tap() {
        amount_ += step_;
        timer_.once(400ms);
        emit changed();
    }

signals:
    void changed();

private:
    Timer timer_;
    milliseconds step_{};
    milliseconds amount_{};
};
