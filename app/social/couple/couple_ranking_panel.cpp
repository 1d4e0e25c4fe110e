/*
 * Fetches the ranking of couples page by page, twenty at a time. Each answer also carries the
 * person's own couple and the total, so every loaded page refreshes these and emits changed() for
 * the texts built from them.
 */
#include "app/social/couple/couple_ranking_panel.h"

namespace {

constexpr int pageSize = 20;

// Prefers the nickname, then the username, then a general word, so a couple's row does not show an
// empty name.
QString displayName(const Json& partner) {
    const QString nickname = textAt(partner, "nickname");
    const QString username = textAt(partner, "username");
    return !nickname.isEmpty() ? nickname : !username.isEmpty() ? username : QStringLiteral("用户");
}

} // namespace

QString CoupleRankingPanel::ownRank() const {
    // own_ is no object before the first answer, or when the service names no own couple; the text
    // is empty then.
    return own_.is_object() ? QStringLiteral("我们的排名：第 %1 名").arg(intAt(own_, "rank")) : QString();
}

QString CoupleRankingPanel::ownDays() const {
    return QStringLiteral("在一起 %1 天").arg(intAt(own_, "days_together"));
}

Task<CoupleRankingPanel::Rankings::Page> CoupleRankingPanel::fetchPage(int page) {
    const QString path =
        QStringLiteral("/api/social/couple/rankings?page=%1&page_size=%2").arg(page).arg(pageSize);
    const Json answer = co_await read(path);
    const Json& records = listAt(answer, "rankings");
    Rankings::Page result;
    for (const Json& record : records) {
        if (!record.is_object())
            continue;
        const Json& first = objectAt(record, "user1");
        const Json& second = objectAt(record, "user2");
        result.items.push_back({.rank = intAt(record, "rank"),
                                .isOwn = flagAt(record, "is_current_user_couple"),
                                .daysTogether = intAt(record, "days_together"),
                                .firstName = displayName(first),
                                .firstAvatar = textAt(first, "avatar_url"),
                                .secondName = displayName(second),
                                .secondAvatar = textAt(second, "avatar_url")});
    }
    // Full pages before this one plus its own records are held against the total: page 2 with 15
    // records gives 20 + 15 = 35, the last page if display_total is 35. Records skipped above
    // still count, since the service counted them in its paging.
    result.isLast = qint64(page - 1) * pageSize + qint64(records.size()) >= intAt(answer, "display_total");
    own_ = valueAt(answer, "current_user_couple");
    total_ = intAt(answer, "total");
    emit changed();
    co_return result;
}
