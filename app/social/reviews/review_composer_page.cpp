/*
 * Edits the draft of a new or existing review and sends it, without creating a second review when
 * an earlier answer got lost. opened() fills the fields and keeps a draft to compare with on
 * leaving. send() lets findUnanswered() look for a review that arrived unnoticed, then sendDraft()
 * creates or changes one, depending on review_. That pointer can thus become set while a new
 * review is being sent, which turns the page into one that edits. Publishing and uploading
 * pictures exclude each other through their two flags.
 */
#include "app/social/reviews/review_composer_page.h"

#include "app/core/notices.h"
#include "app/social/reviews/reviews.h"
#include "app/ui/media/picture_upload.h"

namespace {

/// High enough for a long screenshot to stay readable.
constexpr QSize largestPicture{1600, 16000};

QString describeFailure(const HttpReply& reply) {
    return extractErrorDetail(reply, QStringLiteral("服务异常，请稍后重试（%1）").arg(reply.status));
}

/// Whether that review is what was written.
bool hasTextsOf(const Json& review, const Json& draft) {
    return std::ranges::all_of(std::array{"title", "content", "visibility"},
                               [&](const char* key) { return textAt(review, key) == textAt(draft, key); });
}

} // namespace

void ReviewComposerPage::opened() {
    if (review_) {
        title_ = review_->title();
        content_ = review_->content();
    }
    // Cut before before_ is taken, so that shortening an overlong title does not count as a change
    // by the person.
    title_.truncate(longestTitle);
    visibility_ = review_ ? review_->visibilityName() : QStringLiteral("public");
    before_ = draft();
    emit changed();
}

bool ReviewComposerPage::canPublish() const {
    // The length is taken after trimming, as draft() trims too: blank lines around the content use
    // up no room.
    const QString content = content_.trimmed();
    return !title_.trimmed().isEmpty() && !content.isEmpty() && content.size() <= longestContent &&
           !isPublishing_ && !isUploadingImage_;
}

void ReviewComposerPage::wrapSelection(const QString& marker, int anchor, int caret) {
    // The :: reaches the free function; without it the name would find this member. content_ is
    // left alone, and the new text goes out with `edited`.
    const EditedReview now = ::wrapSelection({content_, anchor, caret}, marker);
    emit edited(now.text, now.caret);
}

void ReviewComposerPage::insertLinePrefix(const QString& prefix, int anchor, int caret) {
    const EditedReview now = ::insertLinePrefix({content_, anchor, caret}, prefix);
    emit edited(now.text, now.caret);
}

Task<> ReviewComposerPage::uploadImage() {
    if (isUploadingImage_ || isPublishing_)
        co_return;
    const auto file = co_await pickPicture(app<Navigator>(), QStringLiteral("插入图片"));
    if (!file)
        co_return;
    isUploadingImage_ = true;
    emit changed();
    const Finally done(this, [this] {
        isUploadingImage_ = false;
        emit changed();
    });
    try {
        const MultipartField picture = co_await pictureToSend(*file, largestPicture);
        const Multipart form{picture};
        const Json answer = co_await sendPicture(app<ApiClient>(), "/api/reviews/images", form);
        const QString address = textAt(answer, "url");
        // An answer without an address counts as a failure, or a picture mark pointing nowhere
        // would go into the text.
        if (address.isEmpty())
            throw Failure(QStringLiteral("答复里没有图片地址"));
        emit imageUploaded(QStringLiteral("![图片](%1)\n").arg(address));
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(QStringLiteral("插图失败: ") + failure.message());
    }
}

Task<> ReviewComposerPage::askForVisibility() {
    const QVariantMap arguments{{"chosen", visibility_}};
    const QVariant chosen = co_await app<Navigator>().open("ReviewVisibilitySheet", arguments);
    if (!chosen.isValid())
        co_return;
    visibility_ = chosen.toString();
    emit changed();
}

// Serves both as the request body and as the measure of what has changed. Since title and content
// are trimmed, added blanks at their ends do not bring up the question on leaving.
Json ReviewComposerPage::draft() const {
    Json draft{{"title", title_.trimmed()}, {"content", content_.trimmed()}, {"visibility", visibility_}};
    if (!review_) {
        draft["movie_title"] = "";
        for (const char* key : {"room_id", "video_url", "image_url", "description"})
            draft[key] = nullptr;
        return draft;
    }
    // What this page does not show goes out as it came, or it would be emptied.
    for (const char* key : {"movie_title", "room_id", "video_url", "image_url", "description"})
        if (review_->record().contains(key))
            draft[key] = review_->record()[key];
    return draft;
}

Task<> ReviewComposerPage::findUnanswered() {
    const QString path = QStringLiteral("/api/reviews/user/%1").arg(app<AuthSession>().userId());
    const HttpReply reply = co_await app<AuthSession>().sendAuthorized(path);
    const Json answer = reply.json().value_or(Json());
    if (reply.status != 200 || !valueAt(answer, "reviews").is_array())
        throw Failure(describeFailure(reply));
    // Set after the status check, so a failed listing leaves the first one still to be taken. As
    // send() stops on that failure, the known ids are always gathered before anything is posted.
    const bool isFirst = !std::exchange(isKnown_, true);
    for (const Json& record : listAt(answer, "reviews")) {
        // The first listing just notes ids, say 3 and 5. On a later attempt a review 6 with the
        // texts of the last one sent is taken as its result and becomes review_.
        if (isFirst)
            known_.insert(intAt(record, "id"));
        else if (!known_.contains(intAt(record, "id")) && hasTextsOf(record, unanswered_))
            review_ = app<Reviews>().take(record);
    }
}

Task<> ReviewComposerPage::sendDraft(Json draft) {
    const ApiBody body(draft);
    const QString path =
        review_ ? QStringLiteral("/api/reviews/%1").arg(review_->id()) : QStringLiteral("/api/reviews");
    const QString method = review_ ? QStringLiteral("PUT") : QStringLiteral("POST");
    const HttpReply reply = co_await app<AuthSession>().sendAuthorized(path, method, body);
    // review_ chooses the path, the method and the expected status alike: 200 for a change, 201
    // for a new review.
    if (reply.status != (review_ ? 200 : 201))
        throw Failure(describeFailure(reply));
}

Task<> ReviewComposerPage::send() {
    if (!canPublish())
        co_return;
    isPublishing_ = true;
    emit changed();
    // Noted before findUnanswered() can set review_, so a failure is still reported as one of
    // publishing.
    const bool isNew = !review_;
    Json record = draft();
    try {
        if (isNew) {
            // Also before the first attempt: only who knows what was there can tell later what is new.
            co_await findUnanswered();
            // Replaced after the search, which has to compare with the texts of the previous
            // attempt; the person may have changed them since.
            unanswered_ = record;
            // Drafted again because review_ may be set by now, and then the members not shown here
            // come from its record instead of being empty.
            record = draft();
        }
        // If the review that arrived already has the present texts, nothing is left to send; if
        // they were changed in between, it is updated with them.
        const bool hasArrived = isNew && review_ && hasTextsOf(review_->record(), record);
        if (!hasArrived)
            co_await sendDraft(record);
    } catch (const Failure& failure) {
        // Reset on failure alone. After a success the flag stays set, so the closing page can
        // neither publish again nor ask about leaving.
        isPublishing_ = false;
        emit changed();
        const QString said = isNew ? QStringLiteral("发布失败: ") : QStringLiteral("保存失败: ");
        co_return app<Notices>().showErrorToast(said + failure.message());
    }
    if (review_) {
        review_->update(record);
        emit app<Reviews>().edited();
    }
    emit closeRequested(jsonToVariant(record));
}

Task<> ReviewComposerPage::confirmLeaving() {
    if (isPublishing_)
        co_return;
    if (draft() != before_ &&
        !co_await app<Notices>().confirmDiscarding(QStringLiteral("写下的内容还没有发布。")))
        co_return;
    emit closeRequested({});
}
