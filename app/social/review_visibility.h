#pragma once

#include "platform/text/json.h"

/// Who may see what somebody has written about a film.
enum class ReviewVisibility { Private, Friends, Public };

/// By the word for it, whatever its case; an unknown one hides nothing.
ReviewVisibility parseReviewVisibility(const Json& word);
/// Records name it in several ways.
ReviewVisibility readReviewVisibility(const Json& review);

/// Whether the viewer may see it; 0 is somebody who is not signed in. Who knows how author and viewer stand
/// to each other says so with `isFriend`, otherwise the record does.
bool canViewReview(const Json& review, qint64 viewerId, std::optional<bool> isFriend = {});
