/*
 * Loads what the app's own service recommends and, where the feature is on, makes the client for
 * the outside sources. opened() settles the source and tells the view before it refreshes the
 * featured list. A configuration that cannot be read leaves the source null and does not touch the
 * recommendations.
 */
#include "app/chat/stickers/sticker_store_page.h"

#include "app/core/app_config_provider.h"
#include "app/core/auth_session.h"
#include "platform/text/log.h"

void StickerStorePage::opened() {
    source_ = loadSourceConfig();
    // The unique_ptr is the one owner. The client has no parent, so the QML engine is told not to
    // collect it.
    if (source_)
        QJSEngine::setObjectOwnership(source_.get(), QJSEngine::CppOwnership);
    emit sourceChanged();
    featured_.refresh();
}

std::unique_ptr<StickerSourceClient> StickerStorePage::loadSourceConfig() {
    const auto& config = app<AppConfigProvider>();
    if (!config.isFeatureEnabled(QStringLiteral("sticker_discover")))
        return nullptr;
    try {
        return std::make_unique<StickerSourceClient>(
            app<HttpClient>(), app<Clock>(),
            StickerSourceConfig::fromJson(config.valueAtPath(QStringLiteral("features.sticker_source"))));
    } catch (const Failure& failure) {
        logLine(QStringLiteral("读取表情源配置失败，不显示发现页: ") + failure.message());
        return nullptr;
    }
}

Task<PagedList<StickerRecord>::Page> StickerStorePage::load() {
    // The recommendations come in one answer, so the first page is also the last.
    PagedList<StickerRecord>::Page page{.isLast = true};
    HttpReply reply;
    try {
        reply = co_await app<AuthSession>().sendAuthorized(QStringLiteral("/api/stickers/gif-store"));
    } catch (const Failure& failure) {
        throw Failure(QStringLiteral("加载失败: ") + failure.message());
    }
    if (reply.status != 200)
        throw Failure(QStringLiteral("加载失败 (%1)").arg(reply.status));
    const std::optional<Json> body = reply.json();
    if (!body)
        throw Failure(QStringLiteral("加载失败: 服务器返回的数据无法读取"));
    // Unusable records and repeated addresses are dropped here, so one bad record does not fail
    // the page.
    page.items = readStickers(listAt(*body, "items"));
    co_return page;
}
