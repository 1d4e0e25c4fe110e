#include "app/player/page/player.h"

#include "app/core/navigator.h"

void addPlayer(AppContext& context) {
    const PagesOf player(context.get<Navigator>(), "Kivora/Player");
    player.add("VanteloVideoPlayer", "VanteloVideoPlayerPage");
    player.add("PlayerQualitySheet", "PlayerQualitySheet", Route::Sheet);
}
