/*
 * Registers shots of the home screen in its two designs, and of the announcement, maintenance and
 * update sheets. The home shots name no page: their preparation switches the design through
 * HomeAppearance and picks a tab through HomeTabs. The sheets get their contents as arguments
 * instead.
 */
#include "tests/shots/shots.h"

#include "app/core/home_tabs.h"
#include "app/settings/home_appearance.h"
#include "app/shell/home_shell_page.h"

#include <QGuiApplication>
#include <QWindow>

namespace {

// Gives back a preparation rather than doing the work at once. The tab is captured by value,
// because the function runs after section() has returned.
auto section(HomeTabs::Tab tab) {
    return [tab](AppContext& context) {
        context.get<HomeAppearance>().setHomeV2Enabled(true);
        context.get<HomeTabs>().selectHomeTab(tab);
    };
}

void classicHome(AppContext& context) {
    // Set explicitly, as section() does with true, so that neither design depends on what was
    // stored before.
    context.get<HomeAppearance>().setHomeV2Enabled(false);
    context.get<HomeTabs>().selectHomeTab(HomeTabs::Room);
}

/// It is the last tab.
void classicProfile(AppContext& context) {
    // The design has to be switched first, since the tabs counted below are those of the shell as
    // it then stands.
    classicHome(context);
    // The shell is looked up among the children of the open windows, as the context does not hand
    // it out here. With five tabs the index would be 4; without a window or a shell nothing
    // happens.
    for (const QWindow* window : QGuiApplication::topLevelWindows())
        for (auto* home : window->findChildren<HomeShellPage*>())
            home->selectTab(int(home->tabs().size()) - 1);
}

// The notes are Markdown with headings, lists and bold text, so the shot shows how the sheet lays
// them out.
const QVariantMap newVersion{
    {"version", "4.4.0"},
    {"downloadUrl", "https://downloads.kivora.example/kivora-4.4.0.exe"},
    {"notes", "### 一起看更顺畅\n- 房间里的进度**更快对齐**\n- 弹幕可以按颜色筛选\n\n### 修复\n"
              "- 切换剧集后字幕不再丢失\n- 窗口最小化时不再占用显卡"},
    {"isForced", false}};

// The keys with underscores, such as created_at, differ from the camel case of the arguments above
// and must stay as they are spelled.
const QVariantMap announcement{
    {"id", 1},
    {"type", "feature"},
    {"title", "一起看，现在更近了"},
    {"created_at", "2024-03-09T10:00:00Z"},
    {"content", "**语音聊天**来了：进入房间后点一下麦克风。\n\n- 声音更清楚\n- 不用再开别的软件\n\n"
                "有问题就告诉我们。"}};

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "home", .prepare = section(HomeTabs::Room)},
        {.name = "home-sources", .prepare = section(HomeTabs::Sources)},
        {.name = "home-me", .prepare = section(HomeTabs::Me)},
        {.name = "home-classic", .prepare = classicHome},
        {.name = "home-classic-me", .prepare = classicProfile},
        {.name = "announcement", .page = "AnnouncementSheet", .arguments = {{"announcement", announcement}}},
        {.name = "maintenance",
         .page = "MaintenanceDialog",
         .arguments = {{"message", "系统正在维护中，请稍后再试"}}},
        {.name = "update", .page = "UpdateSheet", .arguments = newVersion},
    };
});

} // namespace
