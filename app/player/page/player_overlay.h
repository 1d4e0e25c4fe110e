#pragma once

#include "platform/clock/clock.h"

#include <QQmlEngine>

/// Something that is shown for a while.
class Flash : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of a player")
    Q_PROPERTY(bool isShown READ isShown NOTIFY changed)

public:
    Flash(Clock& clock, milliseconds length)
        : length_(length)
        , timer_(clock, [this] { hide(); }) {}

    bool isShown() const { return timer_.isActive(); }
    /// Begins anew when it is shown already.
    void show() {
        timer_.once(length_);
        emit changed();
    }
    void hide() {
        timer_.stop();
        emit changed();
    }

signals:
    void changed();

private:
    milliseconds length_;
    Timer timer_;
};

/// When the controls over the video are to be seen. They come with the pointer, go after a while of playing
/// and stay while it is paused. A locked screen has none, but a button to unlock it.
class PlayerOverlay : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of a player")
    Q_PROPERTY(bool isShown READ isShown NOTIFY changed)
    Q_PROPERTY(bool isLocked READ isLocked NOTIFY changed)
    /// Something is open or under the pointer that must not vanish.
    Q_PROPERTY(bool isHeld READ isHeld WRITE setHeld NOTIFY changed)
    Q_PROPERTY(bool isHelpShown READ isHelpShown NOTIFY changed)
    Q_PROPERTY(Flash* lockButton READ lockButton CONSTANT)
    Q_PROPERTY(Flash* lockToast READ lockToast CONSTANT)
    Q_PROPERTY(Flash* speedBadge READ speedBadge CONSTANT)

public:
    PlayerOverlay(Clock& clock, std::function<bool()> isPlaying);

    bool isShown() const { return isShown_; }
    bool isLocked() const { return isLocked_; }
    bool isHeld() const { return isHeld_; }
    void setHeld(bool isHeld);
    bool isHelpShown() const { return isHelpShown_; }
    Flash* lockButton() { return &lockButton_; }
    Flash* lockToast() { return &lockToast_; }
    Flash* speedBadge() { return &speedBadge_; }

    /// The pointer came or moved.
    Q_INVOKABLE void showControls();
    /// The pointer left.
    Q_INVOKABLE void hideControls();
    /// A tap on the video.
    void toggleControls();
    Q_INVOKABLE void toggleLock();
    Q_INVOKABLE void toggleShortcutHelp();

    void scheduleAutoHide();
    void cancelAutoHide() { autoHide_.stop(); }

signals:
    void changed();
    void controlsShown();
    void controlsHidden();

private:
    void setShown(bool isShown);
    void hideUnlessNeeded();

    std::function<bool()> isPlaying_;
    Timer autoHide_;
    Flash lockButton_;
    Flash lockToast_;
    Flash speedBadge_;
    bool isShown_ = true;
    bool isLocked_ = false;
    bool isHeld_ = false;
    bool isHelpShown_ = false;
};
