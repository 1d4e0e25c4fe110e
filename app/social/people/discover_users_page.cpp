/*
 * Finds people by e-mail address, remembers those found and shows some that the service
 * recommends. A search checks the address first, then asks the service, stores the person in the
 * history and opens their profile. The history lives in the preferences under a key of its own for
 * the user and is read anew each time, while recommendations are kept in the page. Failures become
 * texts for the view.
 */
#include "app/social/people/discover_users_page.h"

#include "app/core/notices.h"
#include "app/core/user_key.h"
#include "app/social/social_request.h"
#include "platform/text/log.h"
#include "platform/text/regex_text.h"

namespace {

constexpr size_t mostRemembered = 10;

QVariantList summaries(const Json& users) {
    QVariantList people;
    for (const Json& user : users)
        people.append(QVariant::fromValue(readUserSummary(user)));
    return people;
}

} // namespace

bool isValidEmailAddress(const QString& text) {
    static const auto pattern = browserRegex("^[\\w-\\.]+@([\\w-]+\\.)+[\\w-]{2,4}$");
    return pattern.match(text).hasMatch();
}

void DiscoverUsersPage::opened() { loadRecommended(); }

Task<> DiscoverUsersPage::searchByEmail(QString email) {
    if (isSearching_)
        co_return;
    const QString wanted = email.trimmed();
    errorText_ = wanted.isEmpty()               ? QStringLiteral("请输入邮箱地址")
                 : !isValidEmailAddress(wanted) ? QStringLiteral("请输入有效的邮箱地址")
                                                : QString();
    // Only a valid address starts a search; the one signal below tells the view of either the
    // error or the start.
    isSearching_ = errorText_.isEmpty();
    emit changed();
    if (!isSearching_)
        co_return;
    try {
        const Json user = co_await find(wanted);
        // The service's whole record is stored, so history() can read it just as a fresh answer is
        // read.
        addToHistory(user);
        const UserSummary found = readUserSummary(user);
        openProfile(found.userId, found.username);
    } catch (const Failure& failure) {
        errorText_ = failure.message();
    }
    isSearching_ = false;
    emit changed();
}

Task<Json> DiscoverUsersPage::find(QString email) {
    const HttpReply reply =
        co_await askAboutPeople(app<AuthSession>(), "/api/social/users/search?email=" + email);
    if (reply.status == 404)
        throw Failure(QStringLiteral("未找到该邮箱对应的用户"));
    if (reply.status != 200)
        throw Failure(extractErrorDetail(reply, QStringLiteral("搜索失败")));
    co_return recordIn(reply);
}

void DiscoverUsersPage::openProfile(qint64 userId, const QString& username) {
    app<Navigator>().show(QStringLiteral("UserProfilePage"), {{"userId", userId}, {"username", username}});
}

QString DiscoverUsersPage::historyKey() const {
    return userKey(app<Preferences>(), app<AuthSession>(), QStringLiteral("user_search_history"));
}

QVariantList DiscoverUsersPage::history() const {
    return summaries(app<Preferences>().record(historyKey(), Json::array()));
}

void DiscoverUsersPage::addToHistory(const Json& user) {
    Json people = Json::array({user});
    // Someone found again moves to the front instead of appearing twice. With ten people stored,
    // finding the third keeps ten, while finding a new one drops the last.
    for (const Json& known : app<Preferences>().record(historyKey(), Json::array()))
        if (intAt(known, "id") != intAt(user, "id") && people.size() < mostRemembered)
            people.push_back(known);
    app<Preferences>().setRecord(historyKey(), people);
    emit historyChanged();
}

Task<> DiscoverUsersPage::confirmClearHistory() {
    Notices::Question question{.title = QStringLiteral("清除历史记录"),
                               .message = QStringLiteral("确定要清除所有搜索历史吗？此操作无法撤销。"),
                               .confirmLabel = QStringLiteral("清除"),
                               .isDestructive = true};
    if (!co_await app<Notices>().confirm(std::move(question)))
        co_return;
    app<Preferences>().remove(historyKey());
    emit historyChanged();
    app<Notices>().showSnackBar(QStringLiteral("搜索历史已清除"), 2000);
}

Task<> DiscoverUsersPage::loadRecommended() {
    // Sets the flag and tests its old value in one step, so a second call during a request returns
    // at once.
    if (std::exchange(isRecommending_, true))
        co_return;
    recommendationError_.clear();
    emit recommendedChanged();
    try {
        const HttpReply reply = co_await askAboutPeople(app<AuthSession>(), "/api/social/users/recommended");
        if (reply.status != 200)
            throw Failure(extractErrorDetail(reply, QStringLiteral("服务异常，请稍后重试")));
        // Assigned only on success, so after a failure the earlier recommendations stay beside the
        // error text.
        recommended_ = summaries(listIn(reply, "users"));
    } catch (const Failure& failure) {
        recommendationError_ = failure.message();
        logLine(QStringLiteral("加载推荐用户失败: ") + failure.message());
    }
    isRecommending_ = false;
    emit recommendedChanged();
}
