/*
 * Keeps one Review object per id and talks to the service about them. The two loaders fetch
 * through ask(), leave out what the person may not see and hand the rest to take(), so lists that
 * show the same review share its pointer and its changes. switchLike alters that shared object
 * first and corrects it when the answer comes. remove announces a deletion but leaves the object
 * in the map, so pointers held elsewhere stay valid.
 */
#include "app/social/reviews/reviews.h"

#include "platform/text/url_text.h"

Failure reviewRequestError(const HttpReply& reply) {
    return Failure(extractErrorDetail(reply, QStringLiteral("操作失败（%1）").arg(reply.status)));
}

Review* Reviews::take(const Json& record) {
    std::unique_ptr<Review>& review = reviews_[intAt(record, "id")];
    if (review)
        review->update(record);
    else {
        review = std::make_unique<Review>(session_, record);
        // The map's unique_ptr owns the object; without this the QML engine could collect a
        // parentless object handed to it, and it would be deleted twice.
        QJSEngine::setObjectOwnership(review.get(), QJSEngine::CppOwnership);
    }
    return review.get();
}

Task<Json> Reviews::ask(QString path) {
    QString problem = QStringLiteral("答复不是影评列表");
    try {
        const HttpReply reply = co_await session_.sendAuthorized(path);
        const Json answer = reply.json().value_or(Json());
        if (reply.status != 200)
            problem = QString::number(reply.status);
        else if (valueAt(answer, "reviews").is_array())
            co_return answer["reviews"];
    } catch (const Failure& failure) {
        problem = failure.message();
    }
    // Thrown after the try block, so that a failed request and an unusable answer get the same
    // prefix, and get it once.
    throw Failure(QStringLiteral("加载失败: ") + problem);
}

Task<std::vector<Review*>> Reviews::loadFeed() {
    const Json records = co_await ask(QStringLiteral("/api/reviews"));
    std::vector<Review*> reviews;
    for (const Json& record : records) {
        const bool isOwn = intAt(valueAt(record, "user"), "id") == session_.userId();
        // Other people's reviews must be approved as well; one's own show in whatever status they
        // are.
        if (canViewReview(record, session_.userId()) && (isOwn || textAt(record, "status") == "approved"))
            reviews.push_back(take(record));
    }
    co_return reviews;
}

Task<std::vector<Review*>> Reviews::loadOf(qint64 userId, bool isFriend) {
    const Json records = co_await ask(QStringLiteral("/api/reviews/user/%1").arg(userId));
    std::vector<Review*> reviews;
    for (const Json& record : records)
        if (canViewReview(record, session_.userId(), isFriend))
            reviews.push_back(take(record));
    co_return reviews;
}

Task<> Reviews::switchLike(Review* review) {
    // A second tap during the request is dropped; it would otherwise save the unconfirmed state as
    // the one to go back to.
    if (switching_.contains(review->id()))
        co_return;
    switching_.insert(review->id());
    const Finally done(this, [this, review] { switching_.remove(review->id()); });
    const Json before{{"liked_by_me", review->isLiked()}, {"like_count", review->likeCount()}};
    // Guesses the outcome: liked with 5 becomes not liked with 4, while liked with 0 stays at 0
    // instead of -1.
    review->update({{"liked_by_me", !review->isLiked()},
                    {"like_count", std::max(0, review->likeCount() + (review->isLiked() ? -1 : 1))}});
    try {
        const QString path = QStringLiteral("/api/reviews/%1/like").arg(review->id());
        const HttpReply reply = co_await session_.sendAuthorized(path, "POST");
        if (reply.status != 200)
            throw reviewRequestError(reply);
        const Json answer = reply.json().value_or(Json());
        // The service's own state and count replace the guess, which cannot know of likes by
        // others.
        review->update({{"liked_by_me", valueAt(answer, "liked") == Json(true)},
                        {"like_count", intAt(answer, "like_count")}});
    } catch (const Failure& failure) {
        review->update(before);
        notices_.showSnackBar(failure.message());
    }
}

Task<> Reviews::remove(Review* review) {
    const QString path = QStringLiteral("/api/reviews/%1").arg(review->id());
    const HttpReply reply = co_await session_.sendAuthorized(path, "DELETE");
    if (reply.status != 200)
        throw Failure(QString::number(reply.status));
    emit removed(review->key());
}

void addReviews(AppContext& context) {
    context.add<Reviews>(context.get<AuthSession>(), context.get<Notices>());
    const PagesOf pages(context.get<Navigator>(), "Kivora/Reviews");
    pages.add("ReviewsPage", "ReviewsPageView");
    pages.add("ReviewCommentsSheet", "ReviewCommentsSheetView");
    pages.add("ReviewComposerPage", "ReviewComposerPageView");
    pages.add("ReviewVisibilitySheet", "ReviewVisibilitySheetView", Route::Sheet);
}
