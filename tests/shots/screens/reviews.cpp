/*
 * Lists the review pictures. Where a page needs an existing review, openWith makes a prepare step
 * that loads the feed, looks for the exact title and hands the found object to the page; a title
 * missing from the feed opens nothing.
 */
#include "tests/shots/shots.h"

#include "app/core/navigator.h"
#include "app/social/reviews/reviews.h"
#include "tests/support/wait_for.h"

namespace {

/// Opens a page with the review of that title.
auto openWith(const char* page, const char* title) {
    // Only the two pointers are kept until the picture is taken, so pass string literals.
    return [page, title](AppContext& context) {
        for (Review* review : waitFor(context.get<Reviews>().loadFeed()))
            if (review->title() == title)
                context.get<Navigator>().show(page, {{"review", QVariant::fromValue(review)}});
    };
}

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "reviews", .page = "ReviewsPage"},
        {.name = "review-comments", .prepare = openWith("ReviewCommentsSheet", "湖上的夜晚")},
        {.name = "review-alone", .prepare = openWith("ReviewCommentsSheet", "沙漠列车，二刷")},
        {.name = "review-new", .page = "ReviewComposerPage"},
        {.name = "review-edit", .prepare = openWith("ReviewComposerPage", "沙漠列车，二刷")},
        {.name = "review-visibility", .page = "ReviewVisibilitySheet", .arguments = {{"chosen", "friends"}}},
    };
});

} // namespace
