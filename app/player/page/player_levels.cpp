#include "app/player/page/player_levels.h"

PlayerLevels::PlayerLevels(PlayerPageContext& context, ActivePlayer& levels)
    : context_(context)
    , levels_(levels)
    , heardVolume_(context.settings.volume())
    , volumeBadge_(context.clock, 2s)
    , brightnessBadge_(context.clock, 2s) {}

void PlayerLevels::setVolume(double volume) {
    const auto hundredths = [this] { return int(std::lround(levels_.volume * 100)); };
    if (!volumeBadge_.isShown() && hundredths() > 0)
        heardVolume_ = hundredths();
    levels_.volume = std::clamp(volume, 0.0, 1.0);
    // On its way to silence it passes volumes that nobody chose.
    context_.settings.setVolume(hundredths() > 0 ? hundredths() : heardVolume_);
    isMuted_ = false;
    applyVolume();
    volumeBadge_.show();
}

void PlayerLevels::toggleMute() {
    isMuted_ = !isMuted_;
    applyVolume();
    volumeBadge_.show();
}

void PlayerLevels::changeBrightnessBy(double step) {
    levels_.brightness = std::clamp(levels_.brightness + step, 0.0, 1.0);
    brightnessBadge_.show();
    emit changed();
}

void PlayerLevels::applyVolume() {
    context_.core->setVolume(shownVolume() * context_.core->fullVolume());
    emit changed();
}
