#pragma once

#include "app/core/pending_work.h"
#include "app/social/messaging/private_chat.h"

/// Private chats that were left. One in which a line has not arrived yet lives on until it has, or has come
/// back; what still stands in its field then is there at the next visit. App-wide.
class PrivateChatKeeper : public QObject {
    Q_OBJECT

public:
    explicit PrivateChatKeeper(AppContext& context);

    /// The chat as it was left, or a new one.
    std::unique_ptr<PrivateChat> open(ChatPartner partner);
    void leave(std::unique_ptr<PrivateChat> chat);

private:
    struct Kept {
        std::unique_ptr<PrivateChat> chat;
        /// Quitting waits for it.
        Completer<> end;
    };

    bool isOver(const PrivateChat& chat) const;
    void letGo();
    void keepText(PrivateChat& chat);
    /// What one person has written is not for the next.
    void followSession();

    AppContext& context_;
    AuthSession& session_;
    BlockRecord& blocks_;
    PendingWork& pendingWork_;
    qint64 writerId_;
    std::vector<Kept> kept_;
    QHash<qint64, QString> texts_;
};
