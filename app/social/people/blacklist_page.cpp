/*
 * Fills the blacklist page by page from the service and takes people out of it once they are
 * unblocked, here or elsewhere. Each removal shifts the service's pages, so drop() counts them and
 * load() goes back far enough to miss nobody.
 */
#include "app/social/people/blacklist_page.h"

#include "app/core/notices.h"
#include "app/social/block_record.h"
#include "app/social/social_request.h"

namespace {

constexpr int pageSize = 20;

}

void BlacklistPage::opened() {
    auto& blocks = app<BlockRecord>();
    connect(&blocks, &BlockRecord::changed, this, [this, &blocks](qint64 userId) {
        if (!blocks.iBlockedThem(userId))
            drop(userId);
    });
}

void BlacklistPage::drop(qint64 userId) {
    const QString key = QString::number(userId);
    if (users_.rowOf(key) < 0)
        return;
    // An unblocking can reach this twice, through the signal and from unblock(); the check above
    // makes it count once.
    ++removed_;
    users_.remove(key);
}

Task<BlacklistPage::Users::Page> BlacklistPage::load(int page) {
    if (page == 1)
        removed_ = 0;
    // Those who moved up stand on pages that have been asked for already.
    const int first = std::max(1, page - (removed_ + pageSize - 1) / pageSize);
    // With one to 20 removals, page 3 is loaded as pages 2 and 3; with 21, as pages 1 to 3.
    Users::Page result;
    for (int number = first; number <= page; ++number) {
        std::vector<BlockedUser> users = co_await fetch(number);
        // The last page fetched decides. A full one counts as not the last, even if nothing
        // follows.
        result.isLast = users.size() < pageSize;
        std::ranges::move(users, std::back_inserter(result.items));
    }
    co_return result;
}

Task<std::vector<BlockedUser>> BlacklistPage::fetch(int page) {
    const QString path = QStringLiteral("/api/social/blacklist?page=%1&page_size=%2").arg(page).arg(pageSize);
    const HttpReply reply = co_await askAboutPeople(app<AuthSession>(), path);
    if (reply.status != 200)
        throw Failure(extractErrorDetail(reply, QStringLiteral("加载失败")));
    const Json answer = recordIn(reply);
    std::vector<BlockedUser> users;
    for (const Json& record : listAt(answer, "blocked_users"))
        users.push_back({readUserSummary(record, QStringLiteral("Unknown")), textAt(record, "reason")});
    co_return users;
}

// The name is taken by value because it is needed after the wait.
Task<> BlacklistPage::unblock(qint64 userId, QString name) {
    BlockRecord::Words words{.done = {}, .failed = QStringLiteral("移除失败: ")};
    Task<bool> unblocking = app<BlockRecord>().unblock(userId, name, std::move(words));
    if (!co_await unblocking)
        co_return;
    drop(userId);
    app<Notices>().showSuccessToast(QStringLiteral("已将 %1 移除黑名单").arg(name));
}
