#pragma once

#include "app/core/api_client.h"
#include "app/core/screen.h"
#include "app/social/messaging/conversation.h"
#include "app/ui/lists/paged_list.h"

#include <QSet>

/// State of the list of conversations ("消息"). It stays current by itself while the window is active, and
/// what is shown keeps its place. Owned by its view.
class ChatListPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* chats READ chats CONSTANT)

public:
    PagedListModel* chats() { return &chats_; }

    Q_INVOKABLE void refresh() { chats_.refresh(); }
    /// Says nothing when it fails.
    Task<> refreshInBackground();
    void onLifecycleChanged(Qt::ApplicationState state);

    Q_INVOKABLE void open(qint64 chatId) { openChat(chatId); }
    Task<> openChat(qint64 chatId);
    /// Asks first.
    Q_INVOKABLE void remove(qint64 chatId) { confirmDelete(chatId); }
    Task<> confirmDelete(qint64 chatId);

protected:
    void opened() override;

private:
    using Chats = PagedList<Conversation>;

    Task<Chats::Page> loadChats(ApiClient::Timeout timeout = {});
    Task<Chats::Page> load();
    Task<> deleteChat(Conversation chat);
    std::optional<Conversation> find(qint64 chatId) const;
    bool isShown(const std::vector<Conversation>& chats) const;

    Chats chats_{[this](int) { return load(); },
                 [](const Conversation& chat) { return QString::number(chat.chatId); }};
    /// What a quiet refresh has brought and the list is about to take over.
    std::optional<Chats::Page> fetched_;
    /// The service may not have heard of it yet.
    QSet<qint64> deleted_;
    std::unique_ptr<Timer> poll_;
    bool appActive_ = true;
};
