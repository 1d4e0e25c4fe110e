#include "app/social/people/user_leaderboard_page.h"

#include "app/social/social_request.h"

namespace {

const struct {
    const char* name;
    const char* label;
} periods[] = {{"today", "今日"}, {"week", "本周"}, {"month", "本月"}, {"all", "总榜"}};

QString scoreText(const Json& score) { return score.is_number() ? jsonText(score) : QStringLiteral("0"); }

} // namespace

QStringList UserLeaderboardPage::periodLabels() {
    QStringList labels;
    for (const auto& period : periods)
        labels.append(QString::fromUtf8(period.label));
    return labels;
}

void UserLeaderboardPage::setPeriod(int period) {
    if (period < 0 || period >= int(std::size(periods)) || std::exchange(period_, period) == period)
        return;
    emit periodChanged();
    rankings_.reset();
}

Task<UserLeaderboardPage::Rankings::Page> UserLeaderboardPage::loadRankings() {
    const QString path =
        QStringLiteral("/api/social/rankings?period=") + QLatin1String(periods[period_].name);
    const HttpReply reply = co_await askAboutPeople(app<AuthSession>(), path);
    if (reply.status != 200)
        throw Failure(QStringLiteral("获取排行榜失败"));
    const Json records = listIn(reply, "rankings");
    Rankings::Page page{.isLast = true};
    const qint64 self = app<AuthSession>().userId();
    for (const Json& record : records) {
        RankedUser entry{.user = readUserSummary(record),
                         .rank = int(page.items.size()) + 1,
                         .title = textAt(record, "title"),
                         .score = scoreText(valueAt(record, "rank_score"))};
        entry.isSelf = self != 0 && entry.user.userId == self;
        page.items.push_back(std::move(entry));
    }
    co_return page;
}
