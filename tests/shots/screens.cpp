#include "tests/shots/screens.h"

#include "app/core/home_requests.h"
#include "app/settings/home_values.h"

namespace {

auto section(HomeRequests::Tab tab) {
    return [tab](AppContext& context) {
        context.get<HomeValues>().setHomeV2Enabled(true);
        context.get<HomeRequests>().selectHomeTab(tab);
    };
}

void classicHome(AppContext& context) { context.get<HomeValues>().setHomeV2Enabled(false); }

const QVariantMap newVersion{
    {"version", "4.4.0"},
    {"downloadUrl", "https://downloads.kivora.example/kivora-4.4.0.exe"},
    {"notes", "### 一起看更顺畅\n- 房间里的进度**更快对齐**\n- 弹幕可以按颜色筛选\n\n### 修复\n"
              "- 切换剧集后字幕不再丢失\n- 窗口最小化时不再占用显卡"},
    {"isForced", false}};

} // namespace

const std::vector<Screen>& screens() {
    static const std::vector<Screen> all{
        {.name = "sign-in", .isSignedIn = false},
        {.name = "register", .page = "/register", .isSignedIn = false},
        {.name = "reset-password", .page = "ResetPasswordDialog", .isSignedIn = false},
        {.name = "code-sign-in", .page = "CodeLoginDialog", .isSignedIn = false},
        {.name = "home", .prepare = section(HomeRequests::Room)},
        {.name = "home-sources", .prepare = section(HomeRequests::Sources)},
        {.name = "home-me", .prepare = section(HomeRequests::Me)},
        {.name = "home-classic", .prepare = classicHome},
        {.name = "announcement",
         .page = "AnnouncementSheet",
         .arguments = {{"id", 1},
                       {"type", "feature"},
                       {"title", "一起看，现在更近了"},
                       {"created_at", "2024-03-09T10:00:00Z"},
                       {"content",
                        "**语音聊天**来了：进入房间后点一下麦克风。\n\n- 声音更清楚\n- 断线会自己接上\n\n"
                        "有问题就告诉我们。"}}},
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
    };
    return all;
}
