#include "app/player/page/player_keys.h"

bool goesOnWhileHeld(PlayerKey key) {
    switch (key) {
    case PlayerKey::forward:
    case PlayerKey::back:
    case PlayerKey::volumeUp:
    case PlayerKey::volumeDown:
    case PlayerKey::brightnessUp:
    case PlayerKey::brightnessDown:
        return true;
    default:
        return false;
    }
}

std::optional<PlayerKeyPress> playerKeyFor(int key, Qt::KeyboardModifiers modifiers,
                                           const PlayerKeyRights& rights) {
    switch (key) {
    case Qt::Key_Space:
        return PlayerKeyPress{PlayerKey::playPause};
    case Qt::Key_Right:
        return PlayerKeyPress{PlayerKey::forward};
    case Qt::Key_Left:
        return PlayerKeyPress{PlayerKey::back};
    case Qt::Key_Up:
        return PlayerKeyPress{PlayerKey::volumeUp};
    case Qt::Key_Down:
        return PlayerKeyPress{PlayerKey::volumeDown};
    case Qt::Key_Escape:
        return PlayerKeyPress{PlayerKey::escape};
    default:
        break;
    }
    if (!modifiers.testFlag(Qt::ControlModifier))
        return {};
    switch (key) {
    case Qt::Key_F:
        return PlayerKeyPress{PlayerKey::fullscreen};
    case Qt::Key_M:
        return PlayerKeyPress{PlayerKey::mute};
    case Qt::Key_L:
        return PlayerKeyPress{PlayerKey::lock};
    case Qt::Key_B:
        return PlayerKeyPress{PlayerKey::brightnessUp};
    case Qt::Key_D:
        return PlayerKeyPress{PlayerKey::brightnessDown};
    case Qt::Key_H:
        return PlayerKeyPress{PlayerKey::help};
    default:
        break;
    }
    if (rights.isLocked)
        return {};
    if (key == Qt::Key_S)
        return PlayerKeyPress{PlayerKey::settings};
    if (key == Qt::Key_E && rights.canSwitchEpisode)
        return PlayerKeyPress{PlayerKey::episodes};
    if (key == Qt::Key_C && rights.hasChat)
        return PlayerKeyPress{PlayerKey::chat};
    if (key == Qt::Key_N && rights.canSwitchEpisode)
        return PlayerKeyPress{PlayerKey::nextEpisode};
    if (key == Qt::Key_P && rights.canSwitchEpisode)
        return PlayerKeyPress{PlayerKey::previousEpisode};
    static constexpr double speeds[] = {0.5, 1, 1.5, 2, 3};
    if (key >= Qt::Key_1 && key <= Qt::Key_5 && !modifiers.testFlag(Qt::KeypadModifier) &&
        rights.canChangeSpeed)
        return PlayerKeyPress{PlayerKey::speed, speeds[key - Qt::Key_1]};
    return {};
}
