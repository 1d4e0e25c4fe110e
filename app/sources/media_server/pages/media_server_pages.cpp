#include "app/sources/media_server/pages/media_server_pages.h"

#include "app/library/video_sources.h"
#include "app/room/making/room_entry.h"
#include "app/sources/media_server/emby_account_changes.h"
#include "app/sources/media_server/pages/media_screen.h"

namespace {

/// The account with which the record was made. On another machine the same server has another account, and
/// the record's picture comes from it.
QString accountOf(AppContext& context, const LibraryItem& item) {
    auto& store = context.get<EmbyAccountStore>();
    const QString named = item.text("serverId");
    if (store.find(named))
        return named;
    const std::vector<EmbyAccount> accounts = store.loadAccounts();
    const auto same = std::ranges::find_if(accounts, [&item](const EmbyAccount& account) {
        return item.imageUrl().startsWith(account.serverUrl + '/');
    });
    return same == accounts.end() ? named : same->id;
}

/// The record's item from the current server.
Task<Json> findItem(AppContext& context, LibraryItem item) {
    const QString account = accountOf(context, item);
    const bool isSaved = context.get<EmbyAccountStore>().find(account).has_value();
    QString id = item.text("itemId");
    if (id.isEmpty())
        id = item.videoUrl().remove(QStringLiteral("emby://"));
    const Task<Json> asking = context.get<EmbyProvider>().ask([id](EmbyApi& api) { return api.getItem(id); });
    Json found = co_await asking;
    // Servers number their items alike: without its account, the same number may be another film here.
    const bool isNamed = account.isEmpty() || account == QLatin1String("default");
    if (!isSaved && !isNamed && textAt(found, "Name") != item.title())
        throw Failure(QStringLiteral("账号不存在"));
    co_return found;
}

/// The record's item from the server that it was seen on. That one is current afterwards, unless it does not
/// have the item or cannot be reached: then all is as it was.
Task<Json> findRecordedItem(AppContext& context, LibraryItem item) {
    const QString account = accountOf(context, item);
    const QString before = context.get<EmbyProvider>().accountId();
    auto& accounts = context.get<EmbyAccountChanges>();
    if (account == before || !context.get<EmbyAccountStore>().find(account))
        co_return co_await findItem(context, item);
    std::exception_ptr problem;
    try {
        co_await accounts.switchToAccount(account);
        co_return co_await findItem(context, item);
    } catch (const Failure&) {
        problem = std::current_exception();
    }
    try {
        co_await accounts.switchToAccount(before);
    } catch (const Failure&) {
        // EmbyProvider has the reason, and the media server's own pages say it.
    }
    std::rethrow_exception(problem);
}

/// Whoever has no account, or one that needs its password again, comes to its form first.
Task<bool> ensureAccount(AppContext& context) {
    auto& provider = context.get<EmbyProvider>();
    const auto isThere = [&provider] { return provider.hasAccount() && !provider.needsPassword(); };
    if (isThere())
        co_return true;
    const std::optional<EmbyAccount> current = context.get<EmbyAccountStore>().currentAccount();
    const QVariantMap form = current ? accountForm(*current) : QVariantMap();
    co_await context.get<Navigator>().open(QStringLiteral("EmbyAccountDialog"), form);
    co_return isThere();
}

Task<> openEmbyLibraryItem(AppContext& context, LibraryItem item) {
    const bool isLetIn = co_await ensureAccount(context);
    if (!isLetIn)
        co_return;
    Task<Json> finding = findRecordedItem(context, item);
    const Json found =
        co_await runWithProgressDialog(context, QStringLiteral("加载中..."), std::move(finding), true);
    co_await openMediaItem(context, found);
}

/// Pages that lead to the media server say whether somebody is signed in there.
void tellOthers(AppContext& context) {
    auto& provider = context.get<EmbyProvider>();
    auto& sources = context.get<VideoSources>();
    QObject::connect(&provider, &EmbyProvider::changed, &sources, [&provider, &sources] {
        sources.setState(QStringLiteral("emby"), {.isConnected = provider.isLoggedIn()});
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
    VideoSource server{.id = "emby", .name = "Emby", .icon = "tv", .tone = "server", .scheme = "emby://"};
    server.records.open = openEmbyLibraryItem;
    context.get<VideoSources>().add(std::move(server));
    tellOthers(context);
}
