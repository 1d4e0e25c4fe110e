#pragma once

#include "app/player/core/missing_player_core.h"
#include "app/player/page/player_parameters.h"
#include "app/settings/player_settings_provider.h"

/// What the parts of one player page share. The page owns it, and it outlives the parts.
struct PlayerPageContext {
    Clock& clock;
    PlayerSettingsProvider& settings;
    PlayerParameters& host;
    /// Never null.
    std::unique_ptr<BasePlayerCore> core = std::make_unique<MissingPlayerCore>();

    const PlayerCoreState& playback() const { return core->state(); }
};
