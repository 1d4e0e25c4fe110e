/*
 * Works out where each numbered page of a chat falls against the messages held, and keeps those in
 * one run that is trimmed to 500 as it grows. Positions count from the first held message, so
 * negative ones lie before it and those from the held count on are newer. add() and rejoin()
 * follow the newest end; addPage() extends either end and lets the far one go. newerCount_ has to
 * stay in step throughout, since both page numbers are computed from it.
 */
#include "app/social/messaging/private_message_window.h"

void PrivateMessageWindow::giveKeys(PrivateMessages& messages) {
    for (PrivateMessage& message : messages)
        message.shown->key = QString::number(++lastKey_);
}

void PrivateMessageWindow::dropOldest() {
    if (messages_.size() <= mostMessages)
        return;
    messages_.erase(messages_.begin(), messages_.end() - mostMessages);
    hasOlder_ = true;
}

void PrivateMessageWindow::dropNewest() {
    if (messages_.size() <= mostMessages)
        return;
    // Counted before the erase, while the size still tells how many go: from 550 held, 50 move
    // over to newerCount_.
    newerCount_ += int(messages_.size()) - mostMessages;
    messages_.erase(messages_.begin() + mostMessages, messages_.end());
}

bool PrivateMessageWindow::add(PrivateMessage message) {
    // Noted even for a message that is not held, since rejoin() looks for it in the newest page to
    // tell what came after.
    newest_ = message.identity;
    if (hasNewer()) {
        ++newerCount_;
        return false;
    }
    message.shown->key = QString::number(++lastKey_);
    messages_.push_back(std::move(message));
    dropOldest();
    return true;
}

void PrivateMessageWindow::passOver(int number, bool hasMore) {
    passedPage_ = number;
    hasOlder_ = hasMore;
}

bool PrivateMessageWindow::addPage(int number, PrivateMessages page, bool hasMore) {
    if (page.empty()) {
        hasOlder_ = false;
        return true;
    }
    const int count = int(messages_.size());
    const bool isNextOlder = number == olderPage();
    // With 53 held, none newer and page 2 asked for, end is 53 - 50 = 3; 50 messages then start at
    // -47, so 47 are new and 3 overlap.
    const int end = count + newerCount_ - (number - 1) * pageSize;
    const int start = end - int(page.size());
    // A page that touches an edge without overlapping still fits: end 0 is right before the held
    // ones, start == count right after.
    if (end < 0 || start > count) {
        if (isNextOlder)
            passOver(number, hasMore);
        return false;
    }
    giveKeys(page);
    auto joined = overlaps(start, page) ? joinMessagesAt(start, messages_, page) : std::nullopt;
    if (!joined)
        joined = joinMessages(messages_, page);
    // Where the number puts it among those that are held, and it is none of them, some have gone from the
    // chat.
    const bool isOlder = start < 0 || (!joined && end < count);
    if (!joined) {
        // Nothing is as it was; then the number alone says what is new.
        if (start < 0)
            page.erase(page.begin() - start, page.end());
        else if (!isOlder)
            page.erase(page.begin(), page.begin() + (count - start));
        // A page that falls inside the held range but matches nothing goes in front untrimmed:
        // with 60 held, a page 2 of 3 messages gives end 10 and start 7, yet the 3 are put before
        // the first.
        joined = joinMessagesAt(isOlder ? -int(page.size()) : count, messages_, page);
    }
    const int grown = int(joined->size()) - count;
    messages_ = std::move(*joined);
    if (isNextOlder && grown == 0) {
        passOver(number, hasMore);
    } else if (isOlder) {
        hasOlder_ = hasMore;
        dropNewest();
    } else {
        // Fewer may be left there than was thought.
        newerCount_ =
            grown > 0 ? std::max(newerCount_ - grown, 0) : std::min(newerCount_, (number - 1) * pageSize);
        dropOldest();
    }
    return true;
}

bool PrivateMessageWindow::overlaps(int start, const PrivateMessages& page) const {
    if (start + int(page.size()) > 0 || messages_.empty() || !messages_.front().hasId())
        return true;
    // It should end where the held ones begin. When it does not, some have gone from the chat.
    return std::none_of(page.begin(), page.end(), [this](const PrivateMessage& message) {
        return message.identity == messages_.front().identity;
    });
}

PrivateMessageWindow::Rejoined PrivateMessageWindow::rejoin(PrivateMessages page, bool hasMore) {
    // Keys only grow, so whatever is above this mark after the join came with this page.
    const quint64 lastKnown = lastKey_;
    giveKeys(page);
    if (hasNewer()) {
        // The reader is far back and stays there, as long as it is known how many messages have come
        // meanwhile.
        const auto known = std::find_if(page.begin(), page.end(), [this](const PrivateMessage& message) {
            return message.identity == newest_;
        });
        if (known != page.end()) {
            Rejoined result{.news = {known + 1, page.end()}};
            newerCount_ += int(result.news.size());
            newest_ = page.back().identity;
            return result;
        }
    } else if (auto joined = joinMessages(messages_, page)) {
        // The page covers all that is held, so its word on older messages holds for the window
        // too.
        if (joined->size() == page.size())
            hasOlder_ = hasMore;
        messages_ = std::move(*joined);
        newest_ = messages_.back().identity;
        Rejoined result;
        std::copy_if(messages_.begin(), messages_.end(), std::back_inserter(result.news),
                     [lastKnown](const PrivateMessage& message) {
                         return message.shown->key.toULongLong() > lastKnown;
                     });
        dropOldest();
        return result;
    }
    // Reached when the page cannot be joined to what is held, or lacks newest_ while the reader is
    // far back.
    startWith(page, hasMore);
    return {.isReplaced = true, .news = std::move(page)};
}

void PrivateMessageWindow::startWith(PrivateMessages page, bool hasMore) {
    giveKeys(page);
    messages_ = std::move(page);
    newest_ = messages_.empty() ? QByteArray() : messages_.back().identity;
    newerCount_ = 0;
    passedPage_ = 0;
    hasOlder_ = hasMore;
}
