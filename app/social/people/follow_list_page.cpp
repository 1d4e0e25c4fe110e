/*
 * Loads the followers of a user, or those the user follows, page by page, and labels each entry
 * with the signed-in person's relation to them. After a profile was opened from the list, only
 * that one entry is refreshed.
 */
#include "app/social/people/follow_list_page.h"

#include "app/core/navigator.h"
#include "app/social/people/user_profile.h"
#include "app/social/social_request.h"

QString FollowListPage::summary() const {
    // Empty until a page has been loaded, as the total comes with the answer.
    return total_ ? QStringLiteral("%1 · %2 人").arg(username_).arg(*total_) : QString();
}

Task<FollowListPage::Users::Page> FollowListPage::load(int page) {
    const QString path = QStringLiteral("/api/social/users/%1/%2?page=%3&page_size=20")
                             .arg(qint64(userId_))
                             .arg(kind_)
                             .arg(page);
    const HttpReply reply = co_await askAboutPeople(app<AuthSession>(), path);
    if (reply.status == 403)
        throw Failure(isFollowers() ? QStringLiteral("该用户的粉丝列表不公开")
                                    : QStringLiteral("该用户的关注列表不公开"));
    if (reply.status == 404)
        throw Failure(QStringLiteral("用户不存在"));
    if (reply.status != 200)
        throw Failure(extractErrorDetail(reply, QStringLiteral("加载失败")));
    const Json answer = recordIn(reply);
    // The kind of list is both the last part of the path and the name of the array in the answer.
    const Json records = listIn(reply, kind_.toUtf8().constData());
    total_ = intAt(answer, "total");
    emit changed();
    // An empty list that reports page 1 of 0 also counts as ended.
    Users::Page result{.isLast = intAt(answer, "page") >= intAt(answer, "total_pages")};
    const qint64 self = app<AuthSession>().userId();
    for (const Json& record : records) {
        FollowedUser entry{.user = readUserSummary(record),
                           .since = formatFollowedAt(textAt(record, "followed_at"), app<Clock>().now())};
        // An own id of 0 matches nobody, so no entry is then taken for the person.
        entry.isSelf = self != 0 && entry.user.userId == self;
        if (!entry.isSelf)
            entry.relation = relationTo(record);
        result.items.push_back(std::move(entry));
    }
    co_return result;
}

Task<> FollowListPage::openProfile(qint64 userId, QString username) {
    const QVariantMap arguments{{"userId", userId}, {"username", username}};
    co_await app<Navigator>().open(QStringLiteral("UserProfilePage"), arguments);
    // The person may have followed them, or ceased to; the list keeps its place.
    const QString path = QStringLiteral("/api/social/users/%1/profile").arg(userId);
    try {
        const HttpReply reply = co_await askAboutPeople(app<AuthSession>(), path);
        // The row is looked up only after the waits, because the list may have changed meanwhile
        // and the entry may be gone.
        const int row = users_.rowOf(QString::number(userId));
        if (reply.status != 200 || row < 0 || users_.at(row).isSelf)
            co_return;
        FollowedUser entry = users_.at(row);
        entry.relation = relationTo(recordIn(reply));
        users_.put(entry);
    } catch (const Failure&) {
        // Then the list says what it knew.
    }
}

QString FollowListPage::relationTo(const Json& user) const {
    // A missing field or any value other than true gives no label.
    if (valueAt(user, "is_following") != Json(true))
        return {};
    return isFollowers() ? QStringLiteral("互相关注") : QStringLiteral("已关注");
}
