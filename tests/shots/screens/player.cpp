/*
 * Registers shots of the cast dialogs and the danmaku settings, none of which has a film playing
 * behind it.
 */
#include "tests/shots/shots.h"

#include "app/danmaku/vantelo_danmu_video_player_state.h"

namespace {

// The settings sheet gets a null player state, wrapped with its exact pointer type so that the
// variant still carries that type.
const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "cast",
         .page = "CastDeviceDialog",
         .arguments = {{"url", "http://127.0.0.1/film.mp4"}, {"title", "湖"}}},
        {.name = "cast-room",
         .page = "RoomCastDialog",
         .arguments = {{"room", QVariantMap()}, {"playingUrl", "http://127.0.0.1/film.mp4"}}},
        {.name = "danmaku-settings",
         .page = "DanmakuSettingsSheet",
         .arguments = {{"video", QVariant::fromValue<VanteloDanmuVideoPlayerState*>(nullptr)}}},
        {.name = "danmaku-server", .page = "DanmakuServerSettingsPage"},
    };
});

} // namespace
