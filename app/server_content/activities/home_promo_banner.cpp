/*
 * Keeps the config of one slot and hands the view at most one block of it, as a map. Opening
 * connects the signals that ask for a reload, shows the last good config and then fetches a new
 * one. Each change of state ends in changed(), on which the view reads block() again. That block
 * is hidden by a flag in memory or by a revision stored in the preferences.
 */
#include "app/server_content/activities/home_promo_banner.h"

#include "app/core/home_tabs.h"
#include "app/server_content/activities/promotion_card.h"

#include <QGuiApplication>

void HomePromoBanner::opened() {
    connect(&app<LocaleNotifier>(), &LocaleNotifier::changed, this, &HomePromoBanner::changed);
    connect(&app<HomeTabs>(), &HomeTabs::roomListRefreshTokenChanged, this, [this] { load(true); });
    connect(&app<DynamicUiService>(), &DynamicUiService::changed, this, [this](const QString& slot) {
        if (slot == slot_)
            load(true);
    });
    connect(qGuiApp, &QGuiApplication::applicationStateChanged, this, [this](Qt::ApplicationState state) {
        // Not forced, so coming back to the app starts no second fetch while one is running.
        if (state == Qt::ApplicationActive)
            load();
    });
    // While the service is slow, it would else push the lobby down under the pointer.
    config_ = app<DynamicUiService>().lastGood(slot_);
    emit changed();
    load(true);
}

Task<> HomePromoBanner::load(bool force) {
    // What is on its way is at least as new.
    if (isLoading_ && !force)
        co_return;
    isLoading_ = true;
    const DynamicUiFetchResult result = co_await latest_(app<DynamicUiService>().fetchSlot(slot_, force));
    isLoading_ = false;
    isClosed_ = false;
    config_ = result.config;
    emit changed();
}

const DynamicUiBlock* HomePromoBanner::wanted() const {
    return config_ && config_->enabled ? config_->firstBannerOrCard() : nullptr;
}

QVariant HomePromoBanner::block() const {
    const DynamicUiBlock* block = wanted();
    return block && !isClosed_ && !isDismissed(*block) ? drawnBlocks(context(), {*block}).first()
                                                       : QVariant();
}

QString HomePromoBanner::dismissalKey(const DynamicUiBlock& block) const {
    return QStringLiteral("dynamic_ui_dismissed:%1:%2").arg(slot_, block.id.value_or("default"));
}

bool HomePromoBanner::isDismissed(const DynamicUiBlock& block) const {
    // Dismissed at revision "1", the stored text is "1"; a config of revision "2" no longer
    // matches and the block shows again. config_ is read unchecked, so the block must come from
    // wanted().
    return block.dismissible && app<Preferences>().text(dismissalKey(block)) == config_->revision;
}

void HomePromoBanner::dismiss() {
    // This hides a block that is not dismissible too, as the stored revision counts only for
    // dismissible ones.
    isClosed_ = true;
    if (const DynamicUiBlock* block = wanted())
        app<Preferences>().set(dismissalKey(*block), config_->revision);
    emit changed();
}

void HomePromoBanner::run(const QVariant& action) {
    const auto wish = action.value<DynamicUiAction>();
    if (wish.type == DynamicUiActionType::dismiss)
        dismiss();
    else
        openPromotionCard(context(), wish);
}
