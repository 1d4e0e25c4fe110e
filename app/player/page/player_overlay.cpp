#include "app/player/page/player_overlay.h"

PlayerOverlay::PlayerOverlay(Clock& clock, std::function<bool()> isPlaying)
    : isPlaying_(std::move(isPlaying))
    , autoHide_(clock, [this] { hideUnlessNeeded(); })
    , lockButton_(clock, 3s)
    , lockToast_(clock, 2s)
    , speedBadge_(clock, 2s) {}

void PlayerOverlay::setHeld(bool isHeld) {
    if (isHeld == isHeld_)
        return;
    isHeld_ = isHeld;
    emit changed();
    if (isShown_ && !isHeld)
        scheduleAutoHide();
}

void PlayerOverlay::showControls() {
    if (isLocked_)
        return;
    setShown(true);
    scheduleAutoHide();
}

void PlayerOverlay::hideControls() {
    if (isLocked_ || isHeld_)
        return;
    cancelAutoHide();
    setShown(false);
}

void PlayerOverlay::toggleControls() {
    if (isLocked_)
        lockButton_.show();
    else if (isShown_)
        hideControls();
    else
        showControls();
}

void PlayerOverlay::toggleLock() {
    isLocked_ = !isLocked_;
    lockButton_.hide();
    cancelAutoHide();
    setShown(!isLocked_);
    if (!isLocked_)
        scheduleAutoHide();
    lockToast_.show();
    emit changed();
}

void PlayerOverlay::toggleShortcutHelp() {
    isHelpShown_ = !isHelpShown_;
    if (isHelpShown_)
        cancelAutoHide();
    emit changed();
}

void PlayerOverlay::scheduleAutoHide() { autoHide_.once(3s); }

void PlayerOverlay::hideUnlessNeeded() {
    if (isShown_ && !isHeld_ && isPlaying_())
        setShown(false);
}

void PlayerOverlay::setShown(bool isShown) {
    if (isShown == isShown_)
        return;
    isShown_ = isShown;
    emit changed();
    if (isShown)
        emit controlsShown();
    else
        emit controlsHidden();
}
