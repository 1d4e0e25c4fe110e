/*
 * Opens the comments, the author's page or the composer for a review, and deletes it once the
 * person has confirmed. The invokable edit() and remove() start coroutines and return without
 * their result, so these report success themselves. review_ must be set before any of it.
 */
#include "app/social/reviews/review_card.h"

#include "app/core/notices.h"
#include "app/social/reviews/reviews.h"
#include "platform/text/log.h"

void ReviewCard::openComments() {
    app<Navigator>().show("ReviewCommentsSheet", {{"review", QVariant::fromValue(review_)}});
}

void ReviewCard::openAuthor() {
    // JavaScript numbers are doubles, which hold whole ids exactly up to 2^53.
    app<Navigator>().show("UserProfilePage",
                          {{"userId", double(review_->authorId())}, {"username", review_->authorName()}});
}

Task<> ReviewCard::editReview() {
    const QVariantMap arguments{{"review", QVariant::fromValue(review_)}};
    const QVariant sent = co_await app<Navigator>().open("ReviewComposerPage", arguments);
    // The composer closes with an invalid value when it is left without sending.
    if (sent.isValid())
        app<Notices>().showSuccessToast(QStringLiteral("影评已更新"));
}

Task<> ReviewCard::deleteReview() {
    auto& notices = app<Notices>();
    if (!co_await notices.confirmDeleting(QStringLiteral("删除影评"),
                                          QStringLiteral("确定要删除这条影评吗？此操作不可撤销。")))
        co_return;
    try {
        co_await app<Reviews>().remove(review_);
        notices.showSuccessToast(QStringLiteral("影评已删除"));
    } catch (const Failure& failure) {
        const QString said = QStringLiteral("删除失败: ") + failure.message();
        logLine(said);
        notices.showErrorToast(said);
    }
}
