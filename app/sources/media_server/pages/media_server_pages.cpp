#include "media_server_pages.h"

#include "app/library/library_openers.h"
#include "app/room/lobby/opening/source_states.h"
#include "media_screen.h"

namespace {

Task<> openEmbyLibraryItem(AppContext& context, LibraryItem item, Json) {
    QString id = item.text("itemId");
    if (id.isEmpty())
        id = item.videoUrl().remove(QStringLiteral("emby://"));
    const Task<Json> asking =
        context.get<EmbyProvider>().ask([id](EmbyApi& api) { return api.getItem(id); });
    const Json detail = co_await asking;
    co_await openMediaItem(context, detail);
}

/// Pages that lead to the media server say whether somebody is signed in there.
void tellOthers(AppContext& context) {
    auto& provider = context.get<EmbyProvider>();
    auto* states = context.find<SourceStates>();
    if (!states)
        return;
    QObject::connect(&provider, &EmbyProvider::changed, states, [&provider, states] {
        if (states->isMediaServerConnected() != provider.isLoggedIn())
            states->setMediaServerConnected(provider.isLoggedIn());
    });
}

} // namespace

void addMediaServerPages(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/MediaServerPages");
    for (const char* name : {"EmbyHomePage", "/emby_home"})
        pages.add(name, "EmbyHomePageView");
    for (const char* name : {"EmbyAccountsPage", "/emby_account_manager"})
        pages.add(name, "EmbyAccountsPageView");
    pages.add("EmbyAccountDialog", "EmbyAccountDialogView", Route::Dialog);
    pages.add("EmbyLibraryItemsPage", "EmbyLibraryItemsPageView");
    pages.add("EmbyItemDetailPage", "EmbyItemDetailPageView");
    pages.add("EmbySeriesPage", "EmbySeriesPageView");
    pages.add("EmbyMoviePage", "EmbyMoviePageView");
    pages.add("EmbyPlayerPage", "EmbyPlayerPageView");
    pages.add("EmbySearchPage", "EmbySearchPageView");
    pages.add("EmbyFavoritesPage", "EmbyFavoritesPageView");
    pages.add("LongSeasonDialog", "LongSeasonDialog", Route::Dialog);
    pages.add("SeasonEpisodesDialog", "SeasonEpisodesDialog", Route::Dialog);
    pages.add("ClearEmbyCacheDialog", "ClearEmbyCacheDialog", Route::Dialog);
    pages.add("EmbySettingsSection", "EmbySettingsSection");
    context.get<LibraryOpeners>().add(QStringLiteral("emby"), openEmbyLibraryItem);
    tellOthers(context);
}
