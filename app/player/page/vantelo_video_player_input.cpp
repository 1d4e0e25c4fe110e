// What the person does with keys, pointer and fingers.

#include "app/player/page/player_keys.h"
#include "app/player/page/vantelo_video_player_state.h"

// The place is a share of the width from 0 to 1, and both borders belong to the middle. In a width
// of 900, 299 seeks back, 300 to 600 plays or pauses, and 601 seeks forward. Who may not seek gets
// play or pause everywhere.
SurfaceAction doubleTapAction(double place, bool canSeek) {
    if (canSeek && place < 1.0 / 3)
        return SurfaceAction::seekBack;
    if (canSeek && place > 2.0 / 3)
        return SurfaceAction::seekForward;
    return SurfaceAction::playPause;
}

void VanteloVideoPlayerState::connectGestures() {
    const auto* gestures = gestures_.get();
    connect(gestures, &PlayerGestures::tapped, overlay_.get(), &PlayerOverlay::toggleControls);
    connect(gestures, &PlayerGestures::doubleTapped, this, &VanteloVideoPlayerState::onDoubleTap);
    connect(gestures, &PlayerGestures::holdStarted, this, [this] {
        // Holding has no effect while locked, paused or without the right to change the speed. As
        // nothing is stored then, the end of the hold has nothing to undo.
        if (overlay_->isLocked() || !canChangeSpeed() || !isPlaying())
            return;
        // The stored speed also marks that a hold is under way. From 1.5 the hold plays at 4.5,
        // and its end brings back 1.5.
        speedBeforeHold_ = speed_;
        applySpeed(speed_ * 3);
        overlay_->speedBadge()->show();
    });
    connect(gestures, &PlayerGestures::holdEnded, this, [this] {
        if (!speedBeforeHold_)
            return;
        // Empties the store while reading it, so that a second end does not set the speed again.
        applySpeed(*std::exchange(speedBeforeHold_, std::nullopt));
        overlay_->speedBadge()->show();
    });
    connect(gestures, &PlayerGestures::horizontalDragStarted, this, [this] {
        // Only the start is checked. The signals that follow go straight to seeking_, even if no
        // drag was begun there.
        if (canSeek() && duration() > 0 && !overlay_->isLocked())
            seeking_->onHorizontalDragStart();
    });
    connect(gestures, &PlayerGestures::horizontalDragged, this,
            [this](double distance) { seeking_->onHorizontalDragUpdate(distance, width()); });
    connect(gestures, &PlayerGestures::horizontalDragEnded, seeking_.get(),
            &PlayerSeeking::onHorizontalDragEnd);
    connect(gestures, &PlayerGestures::horizontalDragCancelled, seeking_.get(), &PlayerSeeking::cancelDrag);
    connect(gestures, &PlayerGestures::verticalDragged, this, [this](double x, double distance) {
        if (overlay_->isLocked())
            return;
        // Distances grow downwards, so the sign is turned to make an upward drag raise the level:
        // 50 up gives 0.1.
        const double step = -distance / 500;
        // The left half changes the brightness and the right half the volume; the exact middle
        // counts as right.
        if (x < width() / 2)
            levels_->changeBrightnessBy(step);
        else
            levels_->changeVolumeBy(step);
    });
}

void VanteloVideoPlayerState::onDoubleTap(double x) {
    if (overlay_->isLocked())
        return;
    const milliseconds step = std::chrono::seconds(context_->settings.seekJumpSeconds());
    // Without a width there is nothing to divide by, so the tap counts as one in the middle.
    switch (doubleTapAction(width() > 0 ? x / width() : 0.5, canSeek())) {
    case SurfaceAction::seekBack:
        seeking_->back()->start(step);
        break;
    case SurfaceAction::seekForward:
        seeking_->forward()->start(step);
        break;
    case SurfaceAction::playPause:
        // Sent before the switch, while isPlaying() still tells what the tap is about to change.
        emit message(isPlaying() ? QStringLiteral("双击暂停") : QStringLiteral("双击播放"));
        togglePlaying();
        break;
    }
}

void VanteloVideoPlayerState::seekByKey(milliseconds amount, const QString& message) {
    if (canSeek())
        seeking_->seekBy(amount, message);
    // Shown even when seeking is not allowed, so that the key gets a visible answer.
    overlay_->showControls();
}

void VanteloVideoPlayerState::leaveControls() {
    // The player remembers which of its buttons had the focus, and would hand it on.
    if (QQuickItem* control = scopedFocusItem())
        control->setFocus(false);
}

void VanteloVideoPlayerState::requestKeyboardFocus() {
    // The button must give up its focus first, or the focus given to the player would go on to
    // that button.
    leaveControls();
    forceActiveFocus();
}

void VanteloVideoPlayerState::focusInEvent(QFocusEvent* event) {
    PlayerParameters::focusInEvent(event);
    // Focus that comes by Tab shows the controls; focus given by a click or by the code leaves
    // them as they are.
    if (event->reason() == Qt::TabFocusReason || event->reason() == Qt::BacktabFocusReason)
        overlay_->showControls();
}

void VanteloVideoPlayerState::onFocusChanged(const QQuickItem* focused) {
    // Whoever goes from button to button needs to see them.
    if (focused && isAncestorOf(focused) && !panels_->isOpen())
        overlay_->showControls();
}

void VanteloVideoPlayerState::focusNextControl(QQuickItem* focused) {
    // While nothing is shown, Tab only brings the controls, so that the focus never moves to a
    // button out of sight. The next Tab then moves it.
    if (panels_->isOpen() || overlay_->isShown() || overlay_->lockButton()->isShown())
        focused->nextItemInFocusChain()->forceActiveFocus(Qt::TabFocusReason);
    else
        overlay_->toggleControls();
}

// Returns whether the key was used; false leaves it to others.
bool VanteloVideoPlayerState::handleKeyEvent(int key, int modifiers, QQuickItem* focused, bool isRepeated) {
    // A text field keeps its keys, or a space typed there would pause the film.
    if (focused && focused->flags().testFlag(ItemAcceptsInputMethod))
        return false;
    // Tab with a modifier is not handled here and goes on to the lookup below.
    if (key == Qt::Key_Tab && focused && modifiers == Qt::NoModifier) {
        focusNextControl(focused);
        return true;
    }
    // The rights are gathered for each key press, so the lookup works with the present state.
    // Switching needs more than one episode as well as permission.
    const PlayerKeyRights rights{.isLocked = overlay_->isLocked(),
                                 .canChangeSpeed = canChangeSpeed(),
                                 .canSwitchEpisode = episodes_->count() > 1 && allowEpisodeSwitch,
                                 .hasChat = showChatToggle};
    const auto press = playerKeyFor(key, Qt::KeyboardModifiers(modifiers), rights);
    if (!press)
        return false;
    // A whole room would play and pause for as long as somebody rests on the space bar.
    if (isRepeated && !goesOnWhileHeld(press->key))
        return true;
    switch (press->key) {
    case PlayerKey::playPause:
        togglePlaying();
        break;
    case PlayerKey::forward:
        seekByKey(10s, QStringLiteral("快进10秒"));
        break;
    case PlayerKey::back:
        seekByKey(-10s, QStringLiteral("后退10秒"));
        break;
    case PlayerKey::volumeUp:
        levels_->changeVolumeBy(0.05);
        break;
    case PlayerKey::volumeDown:
        levels_->changeVolumeBy(-0.05);
        break;
    case PlayerKey::fullscreen:
        toggleFullscreen();
        break;
    case PlayerKey::escape:
        // Escape answers for itself, as there may be nothing left to close.
        return escape();
    case PlayerKey::mute:
        levels_->toggleMute();
        break;
    case PlayerKey::lock:
        overlay_->toggleLock();
        break;
    case PlayerKey::brightnessUp:
        levels_->changeBrightnessBy(0.05);
        break;
    case PlayerKey::brightnessDown:
        levels_->changeBrightnessBy(-0.05);
        break;
    case PlayerKey::help:
        overlay_->toggleShortcutHelp();
        break;
    case PlayerKey::settings:
        panels_->toggleSettingsPanel();
        break;
    case PlayerKey::episodes:
        panels_->toggleEpisodePanel();
        break;
    case PlayerKey::chat:
        // Asks for the opposite of the present state; chatVisible itself is not changed here.
        emit chatToggle(!chatVisible);
        break;
    case PlayerKey::nextEpisode:
        playNextEpisode();
        break;
    case PlayerKey::previousEpisode:
        playPreviousEpisode();
        break;
    case PlayerKey::speed:
        applySpeed(press->speed);
        // The choice of a speed is announced, unlike the passing change while a finger holds the
        // picture.
        emit speedChanged(press->speed);
        overlay_->speedBadge()->show();
        break;
    }
    return true;
}

// Takes back one thing for each press, in a fixed order: help, full screen, panels, small window.
// panels_->close() tells whether it closed something, so the search goes on when none was open.
// With nothing left the key is reported as unused.
bool VanteloVideoPlayerState::escape() {
    if (overlay_->isHelpShown())
        overlay_->toggleShortcutHelp();
    else if (isFullscreen_)
        toggleFullscreen();
    else if (panels_->close())
        return true;
    else if (mini_->isActive())
        mini_->exit();
    else
        return false;
    return true;
}

void VanteloVideoPlayerState::toggleFullscreen() {
    if (!allowFullscreen)
        return;
    // The small window ends first, so that the two modes do not overlap.
    mini_->exit();
    setFullscreen(!isFullscreen_);
    emit fullscreenChanged();
}

void VanteloVideoPlayerState::setFullscreen(bool isFullscreen) {
    // The member is set before the desktop is told, and stateChanged comes last, so that listeners
    // find the new state. Sending fullscreenChanged is left to the callers.
    isFullscreen_ = isFullscreen;
    desktop_->setFullscreenFlag(isFullscreen);
    desktop_->setFullScreen(isFullscreen);
    emit stateChanged();
}
