/*
 * Keeps the number of unread messages by asking the service on a timer, on demand and after the
 * chat list closes. These ways meet in refresh(), and latest_ keeps hold of the request under way.
 */
#include "app/social/unread_message_counter.h"

#include "app/core/navigator.h"
#include "platform/text/log.h"

UnreadMessageCounter::UnreadMessageCounter(AppContext& context)
    : session_(context.get<AuthSession>())
    , navigator_(context.get<Navigator>())
    , poll_(context.get<Clock>(), [this] { refresh(); }) {
    connect(&session_, &AuthSession::signedOut, this, [this] {
        poll_.stop();
        // An answer still on its way must not bring the old count back after the reset.
        latest_.cancel();
        setTotal(0);
    });
}

Task<> UnreadMessageCounter::refresh() {
    if (!session_.isSignedIn())
        co_return;
    try {
        const HttpReply reply =
            co_await latest_(session_.sendAuthorized(QStringLiteral("/api/social/unread-count")));
        const Json count = reply.json().value_or(Json());
        const Json& total = valueAt(count, "total_unread");
        // A record without a total counts as 0, while a total of another type, such as a string,
        // is a failure.
        if (reply.status != 200 || !count.is_object() || !(total.is_null() || total.is_number_integer()))
            throw Failure(QStringLiteral("HTTP %1").arg(reply.status));
        // Narrowed before the cast: -3 becomes 0, and 3000000000 becomes INT_MAX.
        setTotal(int(std::clamp<qint64>(intAt(count, "total_unread"), 0, INT_MAX)));
    } catch (const Failure& failure) {
        logLine(QStringLiteral("获取未读消息数量失败: ") + failure.message());
    }
}

void UnreadMessageCounter::startPolling() {
    refresh();
    poll_.every(30s);
}

Task<> UnreadMessageCounter::openChatList() {
    co_await navigator_.open(QStringLiteral("ChatListPage"));
    refresh();
}

void UnreadMessageCounter::setTotal(int total) {
    if (std::exchange(total_, total) != total)
        emit changed();
}
