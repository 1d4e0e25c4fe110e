#pragma once

#include "app/social/messaging/private_message.h"

/// The part of a private chat that is held: messages without a gap, 500 at most. The service numbers its
/// pages from the newest message, so each new one shifts them; which page to ask for follows from how many
/// are newer.
class PrivateMessageWindow {
public:
    static constexpr int pageSize = 50;
    static constexpr int mostMessages = 500;

    const PrivateMessages& messages() const { return messages_; }
    /// The chat has older messages than these.
    bool hasOlder() const { return hasOlder_; }
    /// It has newer ones: reading far back has pushed them out.
    bool hasNewer() const { return newerCount_ > 0; }
    int olderPage() const {
        return std::max((newerCount_ + int(messages_.size())) / pageSize, passedPage_) + 1;
    }
    int newerPage() const { return (newerCount_ - 1) / pageSize + 1; }

    /// Puts a new message at the end. False when it is not held: there would be a gap before it.
    bool add(PrivateMessage message);
    /// A page that was asked for by its number. False when the chat has moved on so far meanwhile that the
    /// page no longer belongs here.
    bool addPage(int number, PrivateMessages page, bool hasMore);
    struct Rejoined {
        /// The page has taken the place of all that was held.
        bool isReplaced = false;
        /// What was missed.
        PrivateMessages news;
    };
    /// The newest page after a break.
    Rejoined rejoin(PrivateMessages page, bool hasMore);
    void startWith(PrivateMessages page, bool hasMore);

private:
    /// This page brought nothing new although it should have: the next is further back.
    void passOver(int number, bool hasMore);
    /// Whether a page can be laid there at all.
    bool overlaps(int start, const PrivateMessages& page) const;
    void giveKeys(PrivateMessages& messages);
    void dropOldest();
    void dropNewest();

    PrivateMessages messages_;
    /// Of the whole chat, whether it is held or not.
    QByteArray newest_;
    int newerCount_ = 0;
    int passedPage_ = 0;
    bool hasOlder_ = true;
    quint64 lastKey_ = 0;
};
