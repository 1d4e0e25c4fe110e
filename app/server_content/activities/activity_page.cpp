#include "app/server_content/activities/activity_page.h"

#include "app/server_content/activities/promotion_card.h"

void ActivityPage::opened() {
    connect(&app<LocaleNotifier>(), &LocaleNotifier::changed, this, &ActivityPage::changed);
    load(preview_);
}

Task<> ActivityPage::load(bool force) {
    isLoading_ = true;
    emit changed();
    result_ = co_await latest_(app<DynamicUiService>().fetchSlot(configKey_, force));
    isLoading_ = false;
    emit changed();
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
    if (!config && !result_.error.isEmpty())
        return {QStringLiteral("内容加载失败，请稍后重试"), "cloud_off", true};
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
