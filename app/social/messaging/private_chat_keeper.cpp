/*
 * Holds chats whose pages are closed while a line is still on its way, and hands them back when
 * the same chat is opened again. A chat that is settled or blocked shrinks to its draft text,
 * stored by chat id; the others stay whole in a list and are checked again when their unsent lines
 * or the block record change. A change of user empties both stores.
 */
#include "app/social/messaging/private_chat_keeper.h"

PrivateChatKeeper::PrivateChatKeeper(AppContext& context)
    : context_(context)
    , session_(context.get<AuthSession>())
    , blocks_(context.get<BlockRecord>())
    , pendingWork_(context.get<PendingWork>())
    , writerId_(session_.userId()) {
    connect(&session_, &AuthSession::changed, this, &PrivateChatKeeper::followSession);
    connect(&blocks_, &BlockRecord::changed, this, &PrivateChatKeeper::letGo, Qt::QueuedConnection);
}

std::unique_ptr<PrivateChat> PrivateChatKeeper::open(ChatPartner partner) {
    const auto kept = std::find_if(kept_.begin(), kept_.end(), [&](const Kept& one) {
        return one.chat->partner().chatId == partner.chatId;
    });
    if (kept != kept_.end()) {
        std::unique_ptr<PrivateChat> chat = std::move(kept->chat);
        kept_.erase(kept);
        // Undoes the connection made in leave(), since the page owns the chat now and will connect
        // it anew when it leaves.
        chat->disconnect(this);
        chat->setHasReader(true);
        return chat;
    }
    // Taking removes the stored text, so that the draft alone holds it; without an entry it is
    // empty.
    const QString text = texts_.take(partner.chatId);
    auto chat = std::make_unique<PrivateChat>(context_, std::move(partner));
    chat->draft()->setText(text);
    return chat;
}

void PrivateChatKeeper::leave(std::unique_ptr<PrivateChat> chat) {
    // A chat of an earlier user is destroyed here, text included.
    if (chat->writerId() != session_.userId())
        return;
    if (isOver(*chat)) {
        keepText(*chat);
        return;
    }
    chat->setHasReader(false);
    // Not at once, since the chat is at work when it says so.
    connect(chat.get(), &PrivateChat::unsentChanged, this, &PrivateChatKeeper::letGo, Qt::QueuedConnection);
    const Completer<> end;
    pendingWork_.add(end.task());
    kept_.push_back({std::move(chat), end});
}

bool PrivateChatKeeper::isOver(const PrivateChat& chat) const {
    const qint64 partner = chat.partner().userId;
    return chat.isSettled() || blocks_.theyBlockedMe(partner) || blocks_.iBlockedThem(partner);
}

void PrivateChatKeeper::letGo() {
    std::erase_if(kept_, [this](const Kept& kept) {
        if (!isOver(*kept.chat))
            return false;
        // The text has to be saved first, as returning true destroys the chat.
        keepText(*kept.chat);
        return true;
    });
}

void PrivateChatKeeper::keepText(PrivateChat& chat) {
    const QString text = chat.draft()->text();
    if (text.isEmpty())
        texts_.remove(chat.partner().chatId);
    else
        texts_[chat.partner().chatId] = text;
}

void PrivateChatKeeper::followSession() {
    if (writerId_ == session_.userId())
        return;
    writerId_ = session_.userId();
    kept_.clear();
    texts_.clear();
}
