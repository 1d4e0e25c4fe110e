/*
 * Turns the service's replies into JSON, or into a Failure whose text the person can read. read()
 * and send() throw it; tell() wraps send(), lets one change run at a time and puts the result into
 * a snack bar, so its callers need to check just for an answer.
 */
#include "app/social/couple/couple_screen.h"

#include "app/core/notices.h"
#include "app/social/social_request.h"

Task<Json> CoupleScreen::read(QString path) {
    const HttpReply reply = co_await askAboutPeople(app<AuthSession>(), path);
    if (reply.status != 200)
        throw Failure(extractErrorDetail(reply, QStringLiteral("加载失败")));
    co_return recordIn(reply);
}

Task<Json> CoupleScreen::send(Change change) {
    HttpReply reply;
    try {
        const ApiBody body = change.body.is_null() ? ApiBody() : ApiBody(change.body);
        reply = co_await app<AuthSession>().sendAuthorized(change.path, change.method, body);
    } catch (const Failure&) {
        throw Failure(QStringLiteral("网络错误，请重试"));
    }
    if (reply.status != 200)
        throw Failure(extractErrorDetail(reply, change.problem.isEmpty() ? QString::number(reply.status)
                                                                         : change.problem));
    // A 200 without JSON still counts as done: tell() then returns an empty Json, not nullopt.
    co_return reply.json().value_or(Json());
}

Task<std::optional<Json>> CoupleScreen::tell(Change change) {
    if (isBusy_)
        co_return std::nullopt;
    setBusy(true);
    // Ends the busy state on success and failure alike.
    const Finally over(this, [this] { setBusy(false); });
    try {
        // Copied first, because change is moved away before the text is shown.
        const QString done = change.done;
        Task<Json> sending = send(std::move(change));
        const Json answer = co_await sending;
        app<Notices>().showSnackBar(done);
        co_return answer;
    } catch (const Failure& failure) {
        app<Notices>().showSnackBar(failure.message());
        co_return std::nullopt;
    }
}

void CoupleScreen::setBusy(bool isBusy) {
    isBusy_ = isBusy;
    emit isBusyChanged();
}
