/*
 * Makes the plugins known to the app at start: as a video source whose library records can be
 * opened, and as pages the navigator can show by name. A record leads back to the player through
 * openAnimeRecord().
 */
#include "app/sources/plugins/pages/plugins_pages.h"

#include "app/core/navigator.h"
#include "app/library/video_sources.h"

namespace {

Task<> openAnimeRecord(AppContext& context, LibraryItem item) {
    const QString title = item.title();
    // The keys are the property names of AnimePlayerPage. A record without a title is shown under
    // a general one.
    const QVariantMap arguments{{"pluginName", item.text("pluginName")},
                                {"url", item.text("initialUrl")},
                                {"title", title.isEmpty() ? QStringLiteral("动漫") : title}};
    co_await context.get<Navigator>().open("AnimePlayerPage", arguments);
}

} // namespace

void addPluginsPages(AppContext& context) {
    VideoSource anime{.id = "anime",
                      .name = "番剧",
                      .icon = "animation",
                      .tone = "anime",
                      .scheme = "anime://",
                      .records = {.name = "动漫", .nameKey = "subtitle", .open = openAnimeRecord}};
    context.get<VideoSources>().add(std::move(anime));

    // Other code opens the pages by the first name, as openAnimeRecord() does with
    // "AnimePlayerPage", so the two must stay in step.
    const PagesOf pages(context.get<Navigator>(), "Kivora/PluginsPages");
    pages.add("AnimePlayerPage", "AnimePlayerPageView");
    pages.add("AnimeLogSheet", "AnimeLogSheetView", Route::Sheet);
    pages.add("LinkAnalysisDialog", "LinkAnalysisDialogView", Route::Dialog);
    pages.add("PluginMarketPage", "PluginMarketPageView");
    pages.add("PluginEditorPage", "PluginEditorPageView");
    pages.add("PluginExportDialog", "PluginExportDialogView", Route::Dialog);
}
