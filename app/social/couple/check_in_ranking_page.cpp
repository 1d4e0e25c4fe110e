/*
 * Loads two check-in rankings, today's and the one of all time, each through its own CheckInBoard.
 * A board fetches its whole list in one request, picks out the person's own entry on the way, and
 * emits changed() so that the texts about the person follow.
 */
#include "app/social/couple/check_in_ranking_page.h"

#include "app/social/social_request.h"
#include "platform/text/date_text.h"

namespace {

Failure notLoaded() { return Failure(QStringLiteral("获取排行榜失败")); }

CheckInEntry readEntry(const Json& record, int place, bool isOfToday) {
    // The rank falls back to the position: a third record without a rank gets place 3 and rank 3.
    // The time is filled for today's board alone.
    return {.place = place,
            .rank = int(intAt(record, "rank", place)),
            .userId = intAt(record, "user_id"),
            .username = textAt(record, "username", QStringLiteral("未知用户")),
            .avatarUrl = textAt(record, "avatar_url"),
            .isSelf = flagAt(record, "is_current_user"),
            .time = isOfToday ? formatCheckInTime(textAt(record, "check_in_time")) : QString(),
            .days = intAt(record, "check_in_count"),
            .points = intAt(record, "total_points")};
}

} // namespace

QString formatCheckInTime(const QString& time) {
    const std::optional<QDateTime> parsed = tryParseDateTime(time);
    return parsed ? parsed->toString(QStringLiteral("HH:mm:ss")) : time;
}

QString CheckInBoard::ownRank() const {
    return rank_ > 0 ? QStringLiteral("我的排名：第 %1 名").arg(rank_) : QString();
}

QString CheckInBoard::ownDetail() const {
    return isOfToday_ ? QStringLiteral("今日榜")
                      : QStringLiteral("累计签到 %1 天 · %2 积分").arg(own_.days).arg(own_.points);
}

Task<CheckInBoard::Entries::Page> CheckInBoard::load() {
    const QString path = isOfToday_ ? QStringLiteral("/api/check_in/leaderboard/today?limit=200")
                                    : QStringLiteral("/api/check_in/leaderboard?limit=200");
    const HttpReply reply = co_await askAboutPeople(page_.context().get<AuthSession>(), path);
    if (reply.status != 200)
        throw notLoaded();
    const Json answer = recordIn(reply);
    // The status is not enough: a reply of 200 whose code is not 1 also counts as not loaded.
    if (intAt(answer, "code") != 1)
        throw notLoaded();
    const Json& data = objectAt(answer, "data");
    Entries::Page page{.isLast = true};
    // Cleared before the list is read, so that an entry from an earlier load does not linger when
    // the person is no longer listed.
    own_ = {};
    for (const Json& record : listAt(data, "leaderboard")) {
        // Places count from 1 and differ within the list, which matters because entries_ uses them
        // as keys.
        page.items.push_back(readEntry(record, int(page.items.size()) + 1, isOfToday_));
        if (page.items.back().isSelf)
            own_ = page.items.back();
    }
    // Taken from its own field and not from own_, so a rank can be shown even when the list holds
    // no entry of the person.
    rank_ = intAt(data, "current_user_rank");
    emit changed();
    co_return page;
}

void CheckInRankingPage::opened() {
    today_.entries()->loadMore();
    allTime_.entries()->loadMore();
}
