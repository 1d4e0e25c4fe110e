/*
 * Shows the feed as a list with a single page and keeps the chosen filter in the preferences.
 * load() filters loaded_, the last answer, and asks the service first unless changeFilter has just
 * cleared asksService_.
 */
#include "app/social/reviews/reviews_page.h"

#include "app/core/notices.h"

namespace {
const QString filterKey = QStringLiteral("user_reviews_filter_mode");
const QString friendsOnly = QStringLiteral("friendsOnly");
} // namespace

void ReviewsPage::opened() {
    connect(&app<Reviews>(), &Reviews::removed, this, [this](const QString& key) {
        // Both copies must drop it: left in loaded_, a removed review would come back with the
        // next change of filter.
        std::erase_if(loaded_, [&key](const Review* review) { return review->key() == key; });
        reviews_.remove(key);
    });
    connect(&app<Reviews>(), &Reviews::edited, &reviews_, &List::refresh);
}

// A stored value other than "friendsOnly", or none, counts as "all".
QString ReviewsPage::filterMode() const {
    return app<Preferences>().text(filterKey) == friendsOnly ? friendsOnly : QStringLiteral("all");
}

void ReviewsPage::changeFilter(const QString& mode) {
    if (mode == filterMode())
        return;
    app<Preferences>().set(filterKey, mode);
    emit filterModeChanged();
    // What is under way brings a newer answer.
    asksService_ = reviews_.isLoading() || loaded_.empty();
    reviews_.refresh();
}

Task<ReviewsPage::List::Page> ReviewsPage::load() {
    // The flag is good for one load: exchange sets it back to true, so the next plain refresh asks
    // the service again.
    if (std::exchange(asksService_, true))
        loaded_ = co_await app<Reviews>().loadFeed();
    List::Page page{.isLast = true};
    for (Review* review : loaded_)
        if (filterMode() != friendsOnly || review->visibility() != ReviewVisibility::Public)
            page.items.push_back(review);
    co_return page;
}

Task<> ReviewsPage::write() {
    const QVariant sent = co_await app<Navigator>().open("ReviewComposerPage");
    if (!sent.isValid())
        co_return;
    app<Notices>().showSuccessToast(QStringLiteral("影评发布成功"));
    reviews_.refresh();
}
