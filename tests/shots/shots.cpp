#include "tests/shots/shots.h"

#include "app/chat/stickers/my_stickers_store.h"
#include "app/core/api_client.h"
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

void ownStickers(AppContext& context) {
    const QString pictures = context.get<ApiClient>().baseUrl() + "/storage/picture/";
    for (const char* name : {"cat-happy", "bear-love", "rabbit-sleepy", "panda-surprised", "chick-angry"})
        context.get<MyStickersStore>().addStickerUrlToMine(pictures + name + ".gif", {});
    context.get<Notices>().dismiss();
}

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
        {.name = "stickers", .page = "StickerSheet", .prepare = ownStickers},
        {.name = "sticker-store", .page = "StickerStorePage"},
        {.name = "sticker-admin", .page = "GifStickerAdminPage"},
        {.name = "sticker-edit",
         .page = "GifStickerEditDialog",
         .arguments = {{"name", "小猫开心"}, {"url", "https://stickers.kivora.example/cat.gif"}}},
        {.name = "reactions", .page = "ReactionEmojiEditorPage"},
        {.name = "reaction-add", .page = "ReactionEmojiDialog"},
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
