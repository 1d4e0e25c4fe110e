#include "tests/shots/shots.h"

#include "app/core/home_tabs.h"
#include "app/core/navigator.h"
#include "app/danmaku/vantelo_danmu_video_player_state.h"
#include "app/room/panels/room_speech.h"
#include "app/settings/home_appearance.h"

namespace {

auto section(HomeTabs::Tab tab) {
    return [tab](AppContext& context) {
        context.get<HomeAppearance>().setHomeV2Enabled(true);
        context.get<HomeTabs>().selectHomeTab(tab);
    };
}

void classicHome(AppContext& context) { context.get<HomeAppearance>().setHomeV2Enabled(false); }

const QVariantMap newVersion{
    {"version", "4.4.0"},
    {"downloadUrl", "https://downloads.kivora.example/kivora-4.4.0.exe"},
    {"notes", "### 一起看更顺畅\n- 房间里的进度**更快对齐**\n- 弹幕可以按颜色筛选\n\n### 修复\n"
              "- 切换剧集后字幕不再丢失\n- 窗口最小化时不再占用显卡"},
    {"isForced", false}};

const QVariantMap announcement{
    {"id", 1},
    {"type", "feature"},
    {"title", "一起看，现在更近了"},
    {"created_at", "2024-03-09T10:00:00Z"},
    {"content", "**语音聊天**来了：进入房间后点一下麦克风。\n\n- 声音更清楚\n- 断线会自己接上\n\n"
                "有问题就告诉我们。"}};

const QVariantMap loudspeakers{{"options", QVariantList{QVariantMap{{"id", ""}, {"label", "跟随系统"}},
                                                        QVariantMap{{"id", "1"}, {"label", "内置扬声器"}},
                                                        QVariantMap{{"id", "2"}, {"label", "客厅的蓝牙耳机"}}}},
                               {"current", "1"}};

/// A sheet of a room that speaks with an object of it.
void speechSettings(AppContext& context) {
    auto* speech = new RoomSpeech(context);
    speech->setParent(&context);
    context.get<Navigator>().show("TtsSettingsSheet", {{"speech", QVariant::fromValue(speech)}});
}

const QVariantMap watched{{"videoName", "湖上的夜晚"}, {"episode", 0},    {"playedSeconds", 5400},
                          {"withCompany", true},         {"totalCount", 12}, {"todayCount", 2}};
const QVariantList bots{QVariantMap{{"id", 1}, {"name", "影评人老周"}}, QVariantMap{{"id", 2}, {"name", "小舟"}}};

} // namespace

const std::vector<Shot>& shots() {
    static const std::vector<Shot> all{
        {.name = "sign-in", .isSignedIn = false},
        {.name = "register", .page = "/register", .isSignedIn = false},
        {.name = "reset-password", .page = "ResetPasswordDialog", .isSignedIn = false},
        {.name = "code-sign-in", .page = "CodeLoginDialog", .isSignedIn = false},
        {.name = "home", .prepare = section(HomeTabs::Room)},
        {.name = "home-sources", .prepare = section(HomeTabs::Sources)},
        {.name = "home-me", .prepare = section(HomeTabs::Me)},
        {.name = "home-classic", .prepare = classicHome},
        {.name = "announcement",
         .page = "AnnouncementSheet",
         .arguments = {{"announcement", announcement}}},
        {.name = "maintenance",
         .page = "MaintenanceDialog",
         .arguments = {{"message", "系统正在维护中，请稍后再试"}}},
        {.name = "change-email", .page = "ChangeEmailPage", .arguments = {{"email", "demo@kivora.local"}}},
        {.name = "update", .page = "UpdateSheet", .arguments = newVersion},
        {.name = "settings", .page = "SettingsPage"},
        {.name = "title-style", .page = "HomeTitleStyleSheet"},
        {.name = "theme", .page = "ThemeSettingsPage"},
        {.name = "language", .page = "LanguageSettingsPage"},
        {.name = "about", .page = "AboutPage"},
        {.name = "contact", .page = "ContactSheet"},
        {.name = "crash-log", .page = "CrashLogPage"},
        {.name = "loading-animation", .page = "LoadingAnimationSettingsPage"},
        {.name = "starter-guide", .page = "StarterGuidePage"},
        {.name = "cast", .page = "CastDeviceDialog", .arguments = {{"url", "http://127.0.0.1/film.mp4"}, {"title", "湖"}}},
        {.name = "cast-room",
         .page = "RoomCastDialog",
         .arguments = {{"room", QVariantMap()}, {"playingUrl", "http://127.0.0.1/film.mp4"}}},
        {.name = "voice-output", .page = "AudioOutputSheet", .arguments = loudspeakers},
        {.name = "danmaku-settings",
         .page = "DanmakuSettingsSheet",
         .arguments = {{"video", QVariant::fromValue<VanteloDanmuVideoPlayerState*>(nullptr)}}},
        {.name = "danmaku-server", .page = "DanmakuServerSettingsPage"},
        {.name = "speech", .prepare = speechSettings},
        {.name = "bots", .page = "BotSummonSheet", .arguments = {{"candidates", bots}}},
        {.name = "settlement", .page = "WatchSettlementCard", .arguments = {{"report", watched}}},
    };
    return all;
}
