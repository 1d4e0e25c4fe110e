/*
 * Works out from a review's JSON record who may read it. canViewReview goes through authorship,
 * explicit refusals, visibility and friendship in that order, and the first that settles the
 * matter ends it.
 */
#include "app/social/review_visibility.h"

ReviewVisibility parseReviewVisibility(const Json& word) {
    const QString name = (word.is_string() ? word.get<QString>() : jsonText(word)).trimmed().toLower();
    if (QStringList{"private", "self", "only_me", "me"}.contains(name))
        return ReviewVisibility::Private;
    if (QStringList{"friends", "friend", "followers", "mutuals"}.contains(name))
        return ReviewVisibility::Friends;
    return ReviewVisibility::Public;
}

ReviewVisibility readReviewVisibility(const Json& review) {
    for (const char* key : {"visibility", "review_visibility", "visible_scope", "scope"})
        if (const Json& word = valueAt(review, key); !word.is_null())
            return parseReviewVisibility(word);
    // With no word for it, `is_public` decides, and a record without that flag counts as public.
    return flagAt(review, "is_public", true) ? ReviewVisibility::Public : ReviewVisibility::Private;
}

bool canViewReview(const Json& review, qint64 viewerId, std::optional<bool> isFriend) {
    if (!review.is_object())
        return false;
    // Comes before the refusals below, so a hidden review stays readable for whoever wrote it.
    if (viewerId != 0 && intAt(objectAt(review, "user"), "id") == viewerId)
        return true;
    if (!flagAt(review, "can_view", true) || !flagAt(review, "is_visible", true))
        return false;
    const ReviewVisibility visibility = readReviewVisibility(review);
    if (visibility != ReviewVisibility::Friends)
        return visibility == ReviewVisibility::Public;
    if (isFriend)
        return *isFriend;
    // A false `can_view` has already returned above, so one found here admits the viewer to a
    // review for friends.
    for (const char* key : {"can_view", "is_friend", "is_following"})
        if (const std::optional<bool> answer = flagIn(valueAt(review, key)))
            return *answer;
    return false;
}
