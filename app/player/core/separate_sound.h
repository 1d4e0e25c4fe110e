#pragma once

#include "platform/clock/clock.h"
#include "platform/mpv/mpv_handle.h"

/// Brings back the sound of a film that lies at an address of its own. When its host refuses for a while, the
/// player takes that for its end and goes on in silence; when it says nothing, the picture does not wait.
/// Every player owns one.
class SeparateSound : public QObject {
    Q_OBJECT

public:
    /// `isWanted` tells whether the person has left the sound on.
    SeparateSound(Clock& clock, MpvHandle& mpv, std::function<bool()> isWanted);

    /// Of each media that is opened; empty when it brings its own.
    void follow(const QString& address);
    /// The person does something with the film: what was given up is worth another try.
    void hope();

private:
    Task<> look();
    Task<bool> isHeard();
    Task<bool> isPictureHeldUp();
    Task<> add();
    Task<> removeTracks(bool isSelected);

    Clock& clock_;
    MpvHandle& mpv_;
    std::function<bool()> isWanted_;
    QString address_;
    Timer watch_;
    int run_ = 0;
    /// How often there was nothing to hear, how often its host was asked since, and when it may be again.
    int silences_ = 0;
    int tries_ = 0;
    milliseconds nextTry_{};
    /// For how many seconds the picture has stood still although it is there.
    int waits_ = 0;
};
