/*
 * Lists the pictures of a room and its sheets. Most get their data as plain arguments, written
 * here or taken from demoRoom(); the speech sheet needs a live object, so speechSettings makes one
 * first.
 */
#include "tests/shots/shots.h"

#include "app/core/navigator.h"
#include "app/room/panels/room_speech.h"

namespace {

/// A sheet of a room that speaks with an object of it.
void speechSettings(AppContext& context) {
    auto* speech = new RoomSpeech(context);
    // The context becomes the owner, because the QVariant below carries just the pointer.
    speech->setParent(&context);
    context.get<Navigator>().show("TtsSettingsSheet", {{"speech", QVariant::fromValue(speech)}});
}

const QVariantMap watched{{"videoName", "湖上的夜晚"}, {"episode", 0},     {"playedSeconds", 5400},
                          {"withCompany", true},       {"totalCount", 12}, {"todayCount", 2}};

const QVariantList bots{QVariantMap{{"id", 1}, {"name", "影评人老周"}},
                        QVariantMap{{"id", 2}, {"name", "小舟"}}};

// demoRoom() reads the service's address from the environment, so it is called in here, once that
// is set, and not in a global like the two above.
const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "room", .page = "RoomPage", .arguments = {{"room", demoRoom()}}},
        {.name = "room-greeting", .page = "FestivalGreetingDialog"},
        {.name = "room-episodes",
         .page = "EpisodePickerSheet",
         .arguments = {{"episodes", QVariantList{QVariantMap{{"name", "黄昏"}}, QVariantMap{{"name", "夜航"}},
                                                 QVariantMap{{"name", "大结局"}}}},
                       {"currentEpisode", 1},
                       {"canSwitch", true}}},
        {.name = "speech", .prepare = speechSettings},
        {.name = "bots", .page = "BotSummonSheet", .arguments = {{"candidates", bots}}},
        {.name = "settlement", .page = "WatchSettlementCard", .arguments = {{"report", watched}}},
    };
});

} // namespace
