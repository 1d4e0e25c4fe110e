/*
 * Registers shots of the media server pages. Those that need a signed-in account share one
 * preparation, which adds the demo account and then lets events run until the provider reports a
 * login. The logged-out page and two dialogs go without it.
 */
#include "tests/shots/shots.h"

#include "app/sources/media_server/emby_account_changes.h"

#include <QElapsedTimer>

namespace {

/// The demo's own media server, with somebody signed in.
void mediaServer(AppContext& context) {
    // Adds the account only if there is none, so a further preparation in the same context does
    // not add it twice.
    if (!context.get<EmbyProvider>().hasAccount())
        context.get<EmbyAccountChanges>().addAccount(
            {qEnvironmentVariable("KIVORA_API_ORIGIN") + "/media-server/home", "demo", "kivora-demo"});
    // The login is finished through the event loop, so the wait has to process events; merely
    // sleeping would hold it up.
    QElapsedTimer waiting;
    waiting.start();
    // Gives up after 3000 ms without an error, and the shot is then taken of whatever the page
    // shows without a login.
    while (!context.get<EmbyProvider>().isLoggedIn() && waiting.elapsed() < 3000)
        QCoreApplication::processEvents(QEventLoop::AllEvents, 50);
}

// The series id stands here twice, as seriesId and as Id inside seriesItem, and the two must
// agree.
const QVariantMap season{{"seriesId", "201"},
                         {"seasonId", "s201-1"},
                         {"seriesName", "雪国特快"},
                         {"seasonName", "第1季"},
                         {"seriesItem", QVariantMap{{"Id", "201"}}}};

// The first shot has no preparation and so leaves the account out. The others find their items by
// ids that the demo server has to know, such as 201 for the series.
const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "media-logged-out", .page = "EmbyHomePage"},
        {.name = "media-home", .page = "EmbyHomePage", .prepare = mediaServer},
        {.name = "media-accounts", .page = "EmbyAccountsPage", .prepare = mediaServer},
        {.name = "media-account", .page = "EmbyAccountDialog"},
        {.name = "media-library",
         .page = "EmbyLibraryItemsPage",
         .arguments = {{"libraryId", "1"}, {"libraryName", "电影"}, {"collectionType", "movies"}},
         .prepare = mediaServer},
        {.name = "media-film",
         .page = "EmbyMoviePage",
         .arguments = {{"itemId", "1000"}},
         .prepare = mediaServer},
        {.name = "media-series",
         .page = "EmbyItemDetailPage",
         .arguments = {{"itemId", "201"}},
         .prepare = mediaServer},
        {.name = "media-season", .page = "EmbySeriesPage", .arguments = season, .prepare = mediaServer},
        {.name = "media-player",
         .page = "EmbyPlayerPage",
         .arguments = {{"itemId", "1002"}},
         .prepare = mediaServer},
        {.name = "media-search", .page = "EmbySearchPage", .prepare = mediaServer},
        {.name = "media-favorites", .page = "EmbyFavoritesPage", .prepare = mediaServer},
        {.name = "media-long-season", .page = "LongSeasonDialog", .arguments = {{"episodeCount", 12}}},
    };
});

} // namespace
