#include "app/player/page/player.h"

#include "app/core/navigator.h"
#include "app/core/process_settings.h"
#include "app/player/cache/video_cache_manager.h"

void addPlayer(AppContext& context) {
    context.add<VideoCacheManager>(context.get<HttpClient>(),
                                   context.get<ProcessSettings>().dataFolder + "/videos");
    const PagesOf player(context.get<Navigator>(), "Kivora/Player");
    player.add("VanteloVideoPlayer", "VanteloVideoPlayerPage");
    player.add("PlayerQualitySheet", "PlayerQualitySheet", Route::Sheet);
}
