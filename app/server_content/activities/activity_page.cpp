/*
 * Loads one configuration by its key and turns it into a title, blocks or a message for the view.
 * Everything shown is worked out anew from result_ on each read, so a new result or another
 * language only needs changed().
 */
#include "app/server_content/activities/activity_page.h"

#include "app/server_content/activities/promotion_card.h"

void ActivityPage::opened() {
    connect(&app<LocaleNotifier>(), &LocaleNotifier::changed, this, &ActivityPage::changed);
    // A preview skips the stored copy from the start.
    load(preview_);
}

void ActivityPage::load(bool force) {
    loading_.run(fetch(force), [this](DynamicUiFetchResult result) {
        result_ = std::move(result);
        emit changed();
    });
}

Task<DynamicUiFetchResult> ActivityPage::fetch(bool force) {
    const DynamicUiFetchResult result = co_await app<DynamicUiService>().fetchSlot(configKey_, force);
    // An older copy still counts as a result when the service fails, and so does a key without
    // configuration; load() then replaces result_.
    if (!result.config && !result.notConfigured)
        throw Failure(QStringLiteral("内容加载失败，请稍后重试"));
    co_return result;
}

QString ActivityPage::title() const {
    QString title = QStringLiteral("活动");
    if (const auto& config = result_.config) {
        const QString language = app<LocaleNotifier>().isChinese() ? "zh" : "en";
        title = config->title ? config->title->localizedValue(language) : QString();
        if (title.isEmpty())
            title = config->name;
    }
    return preview_ ? title + QStringLiteral("（预览）") : title;
}

ActivityPage::Obstacle ActivityPage::obstacle() const {
    const auto& config = result_.config;
    if (!config && result_.notConfigured)
        return {QStringLiteral("这个活动不存在或已下线"), "link_off"};
    // Nothing has arrived yet, or the fetch failed: loading_ tells of that, so no message here.
    if (!config)
        return {};
    if (!config->enabled)
        return {QStringLiteral("这个活动已下线"), "event_busy"};
    if (config->blocks.isEmpty())
        return {QStringLiteral("内容还没配置好"), "dashboard", true};
    return {};
}

QVariantList ActivityPage::blocks() const {
    return result_.config && result_.config->enabled ? drawnBlocks(context(), result_.config->blocks)
                                                     : QVariantList();
}

void ActivityPage::run(const QVariant& action) {
    openPromotionCard(context(), action.value<DynamicUiAction>());
}
