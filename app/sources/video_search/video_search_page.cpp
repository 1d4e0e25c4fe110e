/*
 * Sends one trimmed word to the rule search and the share search, each only if its feature was on
 * when the page opened, and moves to the shares once the rules end with nothing.
 */
#include "app/sources/video_search/video_search_page.h"

#include "app/core/app_config_provider.h"

void VideoSearchPage::opened() {
    const auto& config = app<AppConfigProvider>();
    hasRules_ = config.isFeatureEnabled("anime_search");
    hasShares_ = config.isFeatureEnabled("pan_search");
    tab_ = hasRules_ ? Rules : Shares;
    connect(&rules_, &RuleSearch::changed, this, &VideoSearchPage::autoSwitchToDriveTab);
    connect(&shares_, &FoundShares::changed, this, &VideoSearchPage::autoSwitchToDriveTab);
}

void VideoSearchPage::search(const QString& text) {
    keyword_ = text.trimmed();
    recent_.add(keyword_);
    tab_ = hasRules_ ? tab_ : Shares;
    emit changed();
    // Asked first: rules_.search() clears and emits changed, upon which autoSwitchToDriveTab()
    // looks at the total of the shares.
    if (hasShares_)
        shares_.search(keyword_);
    if (keyword_.isEmpty())
        rules_.clear();
    else if (hasRules_)
        rules_.search(keyword_);
}

void VideoSearchPage::showTab(Tab tab) {
    if (tab == tab_)
        return;
    tab_ = tab;
    emit changed();
}

void VideoSearchPage::autoSwitchToDriveTab() {
    if (hasRules_ && tab_ == Rules && !keyword_.isEmpty() && !rules_.isSearching() && rules_.count() == 0 &&
        shares_.total() > 0)
        showTab(Shares);
}
