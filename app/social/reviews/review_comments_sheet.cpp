/*
 * Loads, sends and deletes the comments on a review, and keeps a comment from being posted twice
 * when an answer got lost. loaded_ holds the comments as this sheet knows them, and load() hands
 * them to the list. sendComment() fetches where needed, asks isThere() and otherwise calls post();
 * countedAnew() then moves the count in the shared Review and refreshes the list. An attempt
 * without a clear answer stays in unanswered_ for the next one to check. Lengths count graphemes,
 * while positions are UTF-16 units.
 */
#include "app/social/reviews/review_comments_sheet.h"

#include "app/core/notices.h"
#include "app/social/reviews/reviews.h"
#include "platform/text/date_text.h"

#include <QTextBoundaryFinder>

namespace {

/// Where that many characters end.
qsizetype endOf(const QString& text, int characters) {
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text);
    while (characters-- > 0 && finder.toNextBoundary() >= 0) {
    }
    // Stepping past the last boundary sets the position to -1, so a text of 3 characters asked for
    // 500 ends at its size.
    return finder.position() < 0 ? text.size() : finder.position();
}

} // namespace

int characterCount(const QString& text) {
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text);
    int count = 0;
    while (finder.toNextBoundary() >= 0)
        ++count;
    return count;
}

QString ReviewCommentsSheet::formatTime(const QString& createdAt) {
    const auto time = tryParseDateTime(createdAt);
    return time ? time->toLocalTime().toString("yyyy-MM-dd HH:mm") : QString();
}

int ReviewCommentsSheet::excessBefore(const QString& text, int caret) {
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text);
    finder.setPosition(caret);
    // With 503 characters in the text, the finder steps back 3 from the caret. The result is in
    // UTF-16 units, so three emoji of two units each make 6. A text that fits gives 0, and the
    // start of the text ends the search early.
    int excess = characterCount(text) - longest;
    while (excess-- > 0 && finder.toPreviousBoundary() > 0) {
    }
    return caret - int(std::max<qsizetype>(0, finder.position()));
}

ReviewComment ReviewCommentsSheet::read(const Json& record) const {
    const Json& author = valueAt(record, "user");
    const qint64 authorId = intAt(author, "id");
    const qint64 viewer = app<AuthSession>().userId();
    ReviewComment comment;
    comment.key = QString::number(intAt(record, "id"));
    comment.author = textAt(author, "username", QStringLiteral("未知用户"));
    comment.avatar = textAt(author, "avatar_url");
    comment.content = textAt(record, "content");
    comment.time = formatTime(textAt(record, "created_at"));
    // Without the check for 0, a comment that names no author would belong to somebody who is not
    // signed in.
    comment.isMine = viewer != 0 && authorId == viewer;
    comment.canDelete = comment.isMine || review_->isMine();
    return comment;
}

Task<ReviewCommentsSheet::List::Page> ReviewCommentsSheet::load() {
    // The exchange sets the flag again, so countedAnew() can spare one load the request, and the
    // load after it asks the service.
    if (std::exchange(asksService_, true))
        co_await fetch();
    co_return List::Page{loaded_, true};
}

Task<> ReviewCommentsSheet::fetch() {
    const QString path = QStringLiteral("/api/reviews/%1/comments").arg(review_->id());
    const HttpReply reply = co_await app<AuthSession>().sendAuthorized(path);
    if (reply.status != 200)
        throw reviewRequestError(reply);
    const Json answer = reply.json().value_or(Json());
    // Cleared after the status check, so a refused request leaves the former comments in place.
    loaded_.clear();
    for (const Json& record : listAt(answer, "comments"))
        loaded_.push_back(read(record));
    isLoaded_ = true;
    review_->update({{"comment_count", loaded_.size()}});
}

bool ReviewCommentsSheet::isThere(const QString& text) const {
    // Needs a freshly fetched loaded_. If `before` holds 7 and 8, an own comment 9 with the same
    // text is the one that arrived, while an older 8 with the same words is not.
    return unanswered_ && unanswered_->text == text &&
           std::ranges::any_of(loaded_, [this](const ReviewComment& comment) {
               return comment.isMine && comment.content == unanswered_->text &&
                      !unanswered_->before.contains(comment.key);
           });
}

void ReviewCommentsSheet::setText(const QString& text) {
    text_ = text.left(endOf(text, longest));
    emit changed();
}

QString ReviewCommentsSheet::lengthNote() const {
    const int length = characterCount(text_);
    return length > longest - 100 ? QStringLiteral("%1 / %2").arg(length).arg(longest) : QString();
}

void ReviewCommentsSheet::countedAnew(int difference) {
    review_->update({{"comment_count", std::max(0, review_->commentCount() + difference)}});
    // A list that was asked for earlier does not know of it.
    asksService_ = !isLoaded_ || comments_.isLoading();
    comments_.refresh();
}

Task<> ReviewCommentsSheet::sendComment() {
    if (!canSend())
        co_return;
    isSending_ = true;
    emit changed();
    const Finally done(this, [this] {
        isSending_ = false;
        emit changed();
    });
    try {
        const QString text = text_.trimmed();
        // Who does not know what was there cannot tell later whether an unanswered one has arrived.
        if (!isLoaded_ || unanswered_)
            co_await fetch();
        const bool hasArrived = isThere(text);
        if (!hasArrived)
            co_await post(text);
        unanswered_.reset();
        text_.clear();
        emit sent();
        // Where the comment had arrived, fetch() has already set the count with it included.
        countedAnew(hasArrived ? 0 : 1);
    } catch (const Failure& failure) {
        app<Notices>().showSnackBar(failure.message());
    }
}

Task<> ReviewCommentsSheet::post(QString text) {
    QSet<QString> before;
    for (const ReviewComment& comment : loaded_)
        before.insert(comment.key);
    // Set before the request, so that it is still there when sendAuthorized throws instead of
    // answering.
    unanswered_ = {text, before};
    const QString path = QStringLiteral("/api/reviews/%1/comments").arg(review_->id());
    const ApiBody body(Json{{"content", text}});
    const HttpReply reply = co_await app<AuthSession>().sendAuthorized(path, "POST", body);
    if (reply.status != 201) {
        // Below 500 the service has turned the comment down; from 500 on it may have been stored,
        // so the doubt stays for the next attempt.
        if (reply.status < 500)
            unanswered_.reset();
        throw reviewRequestError(reply);
    }
    const Json answer = reply.json().value_or(Json());
    const Json& comment = valueAt(answer, "comment");
    // Without the new comment in the answer loaded_ is out of date, and clearing isLoaded_ makes
    // both the list and the next sendComment() ask the service.
    if (comment.is_object())
        loaded_.push_back(read(comment));
    else
        isLoaded_ = false;
}

// The key is taken by value, because a reference could be gone by the time the coroutine resumes
// after the question.
Task<> ReviewCommentsSheet::deleteComment(QString key) {
    if (!co_await app<Notices>().confirmDeleting(QStringLiteral("删除这条评论？")))
        co_return;
    try {
        const HttpReply reply =
            co_await app<AuthSession>().sendAuthorized("/api/reviews/comments/" + key, "DELETE");
        if (reply.status != 200)
            throw reviewRequestError(reply);
        std::erase_if(loaded_, [&key](const ReviewComment& comment) { return comment.key == key; });
        countedAnew(-1);
    } catch (const Failure& failure) {
        app<Notices>().showSnackBar(failure.message());
    }
}

Task<> ReviewCommentsSheet::confirmLeaving() {
    // Has to come first: canSend() is false while sending, so the question below would be skipped
    // and the sheet left in the middle of a request.
    if (isSending_)
        co_return;
    if (canSend() && !co_await app<Notices>().confirmDiscarding(QStringLiteral("写下的评论还没有发表。")))
        co_return;
    emit left();
}
