#include "app/player/core/fvp_player_core.h"
#include "app/player/core/media_kit_player_core.h"

std::unique_ptr<BasePlayerCore> createPlayerCore(PlayerCore core, Clock& clock,
                                                 const PlayerCoreSettings& settings) {
    switch (core) {
    case PlayerCore::fvp:
        return std::make_unique<FvpPlayerCore>(clock);
    case PlayerCore::videoPlayer:
        return std::make_unique<VideoPlayerCore>(clock);
    case PlayerCore::mediaKit:
        break;
    }
    return std::make_unique<MediaKitPlayerCore>(clock, settings);
}
