/*
 * Keeps the list of conversations current by a timer and by the return of the application to the
 * foreground. Both run refreshInBackground(), which fetches first and touches the list only if the
 * rows differ; the fetched page then reaches the list through fetched_ and load(). Deleting hides
 * a row at once, and deleted_ keeps later answers from bringing it back while the request runs.
 */
#include "app/social/messaging/chat_list_page.h"

#include "app/core/notices.h"
#include "app/social/social_request.h"
#include "app/social/unread_message_counter.h"
#include "platform/text/log.h"

#include <QGuiApplication>

namespace {

constexpr milliseconds pollInterval = 15s;
// Shorter than the interval, so that a slow timed request gives up before the next tick.
constexpr milliseconds quietLimit = 5s;

} // namespace

void ChatListPage::opened() {
    connect(qGuiApp, &QGuiApplication::applicationStateChanged, this, &ChatListPage::onLifecycleChanged);
    poll_ = std::make_unique<Timer>(app<Clock>(), [this] {
        if (appActive_)
            refreshInBackground();
    });
    poll_->every(pollInterval);
    app<UnreadMessageCounter>().refresh();
}

void ChatListPage::onLifecycleChanged(Qt::ApplicationState state) {
    // Every state but active counts as away, and only the change from away to active refreshes; a
    // repeated report does nothing.
    const bool wasActive = std::exchange(appActive_, state == Qt::ApplicationActive);
    if (appActive_ && !wasActive)
        refreshInBackground();
}

Task<ChatListPage::Chats::Page> ChatListPage::load() {
    // Taking the page also empties fetched_, so the next refresh asks the service again.
    if (fetched_)
        return readyTask(*std::exchange(fetched_, std::nullopt));
    return loadChats();
}

Task<ChatListPage::Chats::Page> ChatListPage::loadChats(ApiClient::Timeout timeout) {
    const HttpReply reply = co_await askAboutPeople(app<AuthSession>(), "/api/social/chats", timeout);
    if (reply.status != 200)
        throw Failure(extractErrorDetail(reply, QStringLiteral("加载聊天列表失败")));
    const Json chats = listIn(reply, "chats");
    // The service sends all chats in one answer, so there is no second page to ask for.
    Chats::Page page{.isLast = true};
    for (const Json& record : chats)
        if (Conversation chat = readConversation(record, app<Clock>().now());
            chat.chatId && !deleted_.contains(chat.chatId))
            page.items.push_back(std::move(chat));
    co_return page;
}

Task<> ChatListPage::refreshInBackground() {
    if (chats_.isLoading())
        co_return;
    try {
        Chats::Page page = co_await loadChats(quietLimit);
        // Checked again, since a visible load may have begun during the wait. Equal rows are left
        // alone so that the list is not rebuilt on each tick.
        if (chats_.isLoading() || isShown(page.items))
            co_return;
        // Has to be set before refresh(), which leads to load().
        fetched_ = std::move(page);
        chats_.refresh();
    } catch (const Failure& failure) {
        logLine(QStringLiteral("后台刷新失败: ") + failure.message());
    }
}

bool ChatListPage::isShown(const std::vector<Conversation>& chats) const {
    // A list that shows an error never counts as current, so a quiet success replaces the error.
    // The equal size also keeps the index below within range.
    if (!chats_.errorText().isEmpty() || int(chats.size()) != chats_.count())
        return false;
    for (int row = 0; row < chats_.count(); ++row)
        if (chats_.at(row) != chats[row])
            return false;
    return true;
}

// Gives a copy, because the callers wait afterwards and the rows may change meanwhile.
std::optional<Conversation> ChatListPage::find(qint64 chatId) const {
    for (int row = 0; row < chats_.count(); ++row)
        if (Conversation chat = chats_.at(row); chat.chatId == chatId)
            return chat;
    return std::nullopt;
}

Task<> ChatListPage::openChat(qint64 chatId) {
    const std::optional<Conversation> chat = find(chatId);
    if (!chat)
        co_return;
    const QVariantMap arguments{{"chatId", chat->chatId},
                                {"otherUserId", chat->userId},
                                {"otherUsername", chat->name},
                                {"otherAvatarUrl", chat->avatarUrl}};
    co_await app<Navigator>().open(QStringLiteral("PrivateChatPage"), arguments);
    // Whoever has been signed out meanwhile has been told why.
    if (app<AuthSession>().isSignedIn())
        chats_.refresh();
}

Task<> ChatListPage::confirmDelete(qint64 chatId) {
    const std::optional<Conversation> chat = find(chatId);
    if (!chat)
        co_return;
    if (co_await app<Notices>().confirmDeleting(
            QStringLiteral("删除聊天"),
            QStringLiteral("确定要删除与 %1 的聊天记录吗？\n此操作不可恢复。").arg(chat->name)))
        deleteChat(*chat);
}

// Takes the conversation by value: confirmDelete() does not wait for it, and its own copy may be
// gone when this resumes.
Task<> ChatListPage::deleteChat(Conversation chat) {
    auto& notices = app<Notices>();
    deleted_.insert(chat.chatId);
    chats_.remove(QString::number(chat.chatId));
    try {
        const QString path = QStringLiteral("/api/social/chats/%1").arg(chat.chatId);
        const HttpReply reply = co_await app<AuthSession>().sendAuthorized(path, "DELETE");
        if (reply.status != 200)
            throw Failure(extractErrorDetail(reply, QStringLiteral("删除失败")));
        notices.showSnackBar(QStringLiteral("已删除与 %1 的聊天").arg(chat.name));
        deleted_.remove(chat.chatId);
    } catch (const Failure& failure) {
        notices.showErrorToast(QStringLiteral("删除失败: ") + failure.message());
        // Must come before the refresh, or loadChats() would still leave the chat out and the row
        // would not return.
        deleted_.remove(chat.chatId);
        chats_.refresh();
    }
}
