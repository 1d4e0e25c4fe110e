/*
 * Registers shots of the source list, its sheets and the search over several sources. Shots
 * without a preparation open their page as the context stands, while withSources fills the store
 * and withTour builds on it to bring the search guide back. The two preparations write the same
 * preference, so their order matters.
 */
#include "tests/shots/shots.h"

#include "app/core/app_config_provider.h"
#include "app/sources/cms/search_source_store.h"

namespace {

/// The sources of the local service; one more lies nowhere.
void withSources(AppContext& context) {
    auto& store = context.get<SearchSourceStore>();
    // An unset variable gives an empty string, and each source would then be left with a bare
    // path.
    const QString origin = qEnvironmentVariable("KIVORA_API_ORIGIN");
    const auto add = [&](const char* name, const QString& path, bool usesProxy) {
        store.add(SearchSource::newRecord(QString::fromUtf8(name), origin + path, usesProxy));
    };
    // Keeps a second preparation on the same store from adding the four sources again. The
    // preference further down is then left untouched as well.
    if (!store.sources().empty())
        return;
    add("湖畔影视", "/cms/lake/api.php/provide/vod", false);
    add("长剧专线", "/cms/express/api.php/provide/vod", true);
    add("午夜放映室", "/cms/night/api.php/provide/vod", false);
    add("已经关闭的片源", "/nowhere", false);
    // Counts the guide as seen, so that it does not cover the ordinary search shots.
    context.get<Preferences>().set("search_guide_shown", true);
}

void withTour(AppContext& context) {
    // Has to come before the removal: on an empty store withSources sets the preference to true,
    // which would undo a removal made earlier.
    withSources(context);
    context.get<Preferences>().remove("search_guide_shown");
}

// The count of 4 given to the export sheet equals the number of sources that withSources adds,
// though that shot does not run it.
const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "cms-nothing", .page = "CmsSourcePage"},
        {.name = "cms-subscriptions-nothing", .page = "SubscriptionSourcesPage"},
        {.name = "cms-browse", .page = "CmsSourcePage", .prepare = withSources},
        {.name = "cms-subscriptions", .page = "SubscriptionSourcesPage", .prepare = withSources},
        {.name = "cms-editor",
         .page = "SourceEditorSheet",
         .arguments = {{"sourceId", 1}},
         .prepare = withSources},
        {.name = "cms-engine",
         .page = "SearchEngineDialog",
         .arguments = {{"sourceId", 1}},
         .prepare = withSources},
        {.name = "cms-import", .page = "PasteImportSheet"},
        {.name = "cms-export", .page = "ExportSourcesSheet", .arguments = {{"count", 4}}},
        {.name = "cms-help", .page = "SubscriptionHelpSheet"},
        {.name = "cms-picker",
         .page = "CmsSourcePickerSheet",
         .arguments = {{"names", QStringList{"湖畔影视", "长剧专线", "午夜放映室"}}, {"selected", 0}}},
        {.name = "cms-search-start", .page = "MultiSourceSearchPage", .prepare = withSources},
        {.name = "cms-search",
         .page = "MultiSourceSearchPage",
         .arguments = {{"initialKeyword", "列车"}},
         .prepare = withSources},
        {.name = "cms-tour",
         .page = "MultiSourceSearchPage",
         .arguments = {{"initialKeyword", "列车"}},
         .prepare = withTour},
    };
});

} // namespace
