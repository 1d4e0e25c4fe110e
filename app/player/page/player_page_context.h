#pragma once

#include "app/player/core/base_player_core.h"
#include "app/player/page/player_parameters.h"
#include "app/settings/player_settings_provider.h"

/// What the parts of one player page share. The page owns it, and it outlives the parts.
struct PlayerPageContext {
    Clock& clock;
    PlayerSettingsProvider& settings;
    PlayerParameters& host;
    /// There from the page's start to its end.
    std::unique_ptr<BasePlayerCore> core;

    const PlayerCoreState& playback() const {
        static const PlayerCoreState nothing;
        return core ? core->state() : nothing;
    }
};
