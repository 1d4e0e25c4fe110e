#include "tests/shots/shots.h"

#include "app/core/app_config_provider.h"
#include "app/sources/plugins/plugin_manager.h"

#include <QCoreApplication>

namespace {

void install(AppContext& context, const QString& name) {
    const Task<> installing = context.get<PluginManager>().installFromRepository(name);
    while (!installing.isDone())
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
}

void someRules(AppContext& context) {
    install(context, "hupan");
    install(context, "yingku");
}

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    const QString site = demoMedia("").replace("/media/", "/rule-site/");
    return {
        {.name = "rules", .page = "PluginMarketPage", .prepare = someRules},
        {.name = "rule-new", .page = "PluginEditorPage"},
        {.name = "rule",
         .page = "PluginEditorPage",
         .arguments = {{"pluginName", "hupan"}},
         .prepare = someRules},
        {.name = "anime",
         .page = "AnimePlayerPage",
         .arguments = {{"pluginName", "hupan"},
                       {"url", site + "hupan/title/lake"},
                       {"title", "湖边的一年 第二季"}},
         .prepare = someRules},
        {.name = "anime-unknown",
         .page = "AnimePlayerPage",
         .arguments = {{"pluginName", "gone"}, {"url", site + "gone/title/lake"}, {"title", "湖边的一年"}}},
        {.name = "link-parsing", .page = "LinkParsePage"},
    };
});

} // namespace
