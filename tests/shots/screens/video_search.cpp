/*
 * Lists the pictures of the video search and the anime tab. The searches with a keyword first
 * install two rule plugins through withRules; withResults does the same, then opens the tab itself
 * and types nothing but calls its search directly.
 */
#include "tests/shots/shots.h"

#include "app/core/app_config_provider.h"
#include "app/core/navigator.h"
#include "app/sources/plugins/plugin_manager.h"
#include "app/sources/video_search/anime_tab_page.h"
#include "tests/support/find_in.h"
#include "tests/support/wait_for.h"

#include <QGuiApplication>
#include <QQuickWindow>

namespace {

/// Whether or not the service is well.
void withRules(AppContext& context) {
    // The configuration comes first, before the plugin manager is asked for anything.
    waitFor(context.get<AppConfigProvider>().ensureInitialized());
    for (const char* name : {"hupan", "xinghe"}) {
        // One plugin after the other. The wait is for the task to end, and its result is not
        // looked at, so a failed installation still leads to a picture.
        const Task<> installing = context.get<PluginManager>().installFromRepository(name);
        waitUntil([&] { return installing.isDone(); });
    }
}

/// The tab takes no word along.
void withResults(AppContext& context) {
    withRules(context);
    // The last picture's page goes first.
    runFor(500);
    context.get<Navigator>().show("AnimeTabPage");
    // Searches afresh on each call, because the page appears some time after show() and findIn
    // gives null until then.
    const auto page = [] {
        return findIn<AnimeTabPage>(
            qobject_cast<QQuickWindow*>(QGuiApplication::topLevelWindows().front())->contentItem());
    };
    if (waitUntil([&] { return page() != nullptr; }))
        page()->search(QStringLiteral("雪国特快"));
}

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "video-search",
         .page = "VideoSearchPage",
         .arguments = {{"keyword", QStringLiteral("湖边四季")}},
         .prepare = withRules},
        {.name = "video-search-nothing",
         .page = "VideoSearchPage",
         .arguments = {{"keyword", QStringLiteral("没有这部")}},
         .prepare = withRules},
        {.name = "video-search-history", .page = "VideoSearchPage"},
        {.name = "anime-tab", .page = "AnimeTabPage"},
        {.name = "anime-tab-results", .prepare = withResults},
    };
});

} // namespace
