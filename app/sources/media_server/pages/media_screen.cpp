/*
 * Leads from a card or a record to the page that shows it. `openMediaItem` picks the page by the
 * item's type and lasts until that page is closed; `MediaScreen::open` relies on this to call
 * `returned()` afterwards.
 */
#include "app/sources/media_server/pages/media_screen.h"

#include "app/core/notices.h"
#include "app/settings/app_store_mode.h"

QVariantMap accountForm(const EmbyAccount& account) {
    return {{"accountId", account.id},
            {"serverUrl", account.serverUrl},
            {"username", account.username},
            {"serverName", account.serverName}};
}

Task<> openMediaItem(AppContext& context, Json item) {
    auto& notices = context.get<Notices>();
    const QString type = textAt(item, "Type");
    const bool isEpisode = type == QLatin1String("Episode");
    const bool isFilm = type == QLatin1String("Movie") || type == QLatin1String("Video");
    // An episode has no page of its own: the page of its series opens, under the series' id.
    const QString id = textAt(item, isEpisode ? "SeriesId" : "Id");
    if (isEpisode && id.isEmpty())
        co_return notices.showSnackBar(QStringLiteral("无法找到对应的剧集信息"), 2000);
    if (!hasMediaPage(item)) {
        const QString named = type.isEmpty() ? QStringLiteral("未知") : type;
        co_return notices.showSnackBar(QStringLiteral("暂不支持此类型的详情页面: ") + named, 2000);
    }
    // The item lets the page show something before its own request is answered. For an episode it
    // stays empty, because the record describes the episode and not the series.
    const QVariantMap arguments{{"itemId", id},
                                {"serverId", context.get<EmbyProvider>().accountId()},
                                {"item", isEpisode ? QVariantMap() : jsonToVariant(item)}};
    const QString page = isFilm ? QStringLiteral("EmbyMoviePage") : QStringLiteral("EmbyItemDetailPage");
    co_await context.get<Navigator>().open(page, arguments);
}

void MediaScreen::editAccount(const QString& id) {
    // An id that is no longer saved opens nothing.
    if (const auto account = app<EmbyAccountStore>().find(id))
        app<Navigator>().show(QStringLiteral("EmbyAccountDialog"), accountForm(*account));
}

bool MediaScreen::canCreateRoom() const { return !app<AppStoreMode>().isOn(); }

void MediaScreen::open(const QVariant& card) {
    if (const auto item = card.value<MediaCard>().item)
        openAndReturn(*item);
}

Task<> MediaScreen::openAndReturn(Json item) {
    // Also ends at once when the item has no page, so `returned()` runs then too.
    co_await openMediaItem(context(), item);
    returned();
}
