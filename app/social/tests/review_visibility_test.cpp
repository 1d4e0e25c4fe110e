/*
 * Runs canViewReview over a table of records, each with a viewer, what the caller knows of the
 * friendship, and the expected outcome.
 */
#include "app/social/review_visibility.h"

#include <gtest/gtest.h>

TEST(ReviewVisibility, ShowsAReviewToThoseItIsFor) {
    constexpr qint64 author = 7;
    constexpr qint64 other = 8;
    // An empty isFriend means that the caller does not know, and only then do the record's
    // can_view and is_friend decide. A known answer wins: false hides a friends' review despite
    // can_view true, and true shows one despite is_friend false. Private hides it from all but the
    // author, and unknown values such as 2 or "me too" leave it visible.
    const struct {
        const char* review;
        qint64 viewer;
        std::optional<bool> isFriend;
        bool isShown;
    } cases[] = {
        {R"({"visibility": "private", "can_view": false, "user": {"id": 7}})", author, {}, true},
        {R"({"visibility": "private", "can_view": true, "user": {"id": 7}})", other, true, false},
        {R"({"user": {"id": 7}})", 0, {}, true},
        {R"({"is_public": false})", other, true, false},
        {R"({"is_public": 0})", other, true, false},
        {R"({"is_public": false, "scope": "me too"})", other, {}, true},
        {R"({"visibility": 2})", other, {}, true},
        {R"({"is_visible": false})", other, true, false},
        {R"({"visibility": " Friends "})", other, {}, false},
        {R"({"visibility": "friends", "can_view": true})", other, false, false},
        {R"({"visibility": null, "scope": "followers", "is_friend": false})", other, true, true},
        {R"({"visibility": "friends", "can_view": "yes", "is_friend": true})", other, {}, true},
        {R"({"visibility": "friends", "can_view": 1})", other, {}, true},
    };
    for (const auto& [review, viewer, isFriend, isShown] : cases)
        EXPECT_EQ(canViewReview(parseJson(QByteArray(review)).value(), viewer, isFriend), isShown) << review;
}
