/*
 * Keeps two flags for a user id, one for each direction of a block, and changes them after the
 * service has answered. Asking, blocking and unblocking all end in set(), which emits changed()
 * when a pair differs from the one held. Blocking and unblocking first wait for the person's
 * consent and share request() for the sending. The pairs last until the session signs out.
 */
#include "app/social/block_record.h"

#include "platform/text/log.h"

BlockRecord::BlockRecord(AppContext& context)
    : session_(context.get<AuthSession>())
    , notices_(context.get<Notices>()) {
    connect(&session_, &AuthSession::signedOut, this, [this] { pairs_.clear(); });
}

Task<> BlockRecord::check(qint64 userId) {
    try {
        const HttpReply reply =
            co_await session_.sendAuthorized(QStringLiteral("/api/social/blacklist/check/%1").arg(userId));
        // A reply that is not JSON becomes a null value, which fails the is_object() test below,
        // so the flags known so far survive it.
        const Json state = reply.json().value_or(Json());
        if (reply.status == 200 && state.is_object())
            set(userId, {flagAt(state, "they_blocked_me"), flagAt(state, "i_blocked_them")});
    } catch (const Failure& failure) {
        logLine(QStringLiteral("检查黑名单状态失败: ") + failure.message());
    }
}

// The strings are taken by value because the coroutine still needs them after it has waited, when
// the caller's own may be gone. The other flag is read after the sending, so an answer that
// check() stored meanwhile is kept.
Task<bool> BlockRecord::block(qint64 userId, QString name, QString reason) {
    Notices::Question question{
        .title = QStringLiteral("拉黑用户"),
        .message = QStringLiteral("确定要拉黑 %1 吗？\n拉黑后双方将无法聊天，聊天记录将被删除。").arg(name),
        .confirmLabel = QStringLiteral("确认拉黑"),
        .isDestructive = true};
    if (!co_await notices_.confirm(std::move(question)))
        co_return false;
    try {
        const ApiBody body(Json{{"user_id", userId}, {"reason", reason}});
        co_await request("/api/social/blacklist/block", "POST", body, QStringLiteral("拉黑失败"));
    } catch (const Failure& failure) {
        notices_.showErrorToast(QStringLiteral("拉黑失败: ") + failure.message());
        co_return false;
    }
    set(userId, {theyBlockedMe(userId), true});
    notices_.showErrorToast(QStringLiteral("已拉黑该用户"));
    co_return true;
}

Task<bool> BlockRecord::unblock(qint64 userId, QString name, Words words) {
    Notices::Question question{.title = QStringLiteral("移除黑名单"),
                               .message = QStringLiteral("确定要将 %1 从黑名单中移除吗？").arg(name),
                               .confirmLabel = QStringLiteral("确认移除")};
    if (!co_await notices_.confirm(std::move(question)))
        co_return false;
    try {
        const QString path = QStringLiteral("/api/social/blacklist/unblock/%1").arg(userId);
        co_await request(path, "DELETE", {}, QStringLiteral("移除失败"));
    } catch (const Failure& failure) {
        notices_.showErrorToast(words.failed + failure.message());
        co_return false;
    }
    set(userId, {theyBlockedMe(userId), false});
    if (!words.done.isEmpty())
        notices_.showSnackBar(words.done);
    co_return true;
}

// Turns every status but 200 into a Failure, so the callers handle a refusal and a failed sending
// in the same catch, before they touch the flags.
Task<> BlockRecord::request(QString path, QString method, ApiBody body, QString problem) {
    const HttpReply reply = co_await session_.sendAuthorized(path, method, std::move(body));
    if (reply.status != 200)
        throw Failure(extractErrorDetail(reply, problem));
}

void BlockRecord::set(qint64 userId, Pair pair) {
    // pairs_[userId] inserts a pair of two false flags for an unknown user. A first answer of
    // "nobody blocked anybody" therefore equals it and emits nothing.
    if (std::exchange(pairs_[userId], pair) != pair)
        emit changed(userId);
}
