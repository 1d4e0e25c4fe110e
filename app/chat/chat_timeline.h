#pragma once

#include "app/chat/chat_activity.h"

#include <variant>

/// The rows of a chat list. The model replaces a row instead of changing it.
struct TimeSeparatorItem {
    QDateTime time;
    /// Of the message below it, which it stays with.
    QString key;
};
struct ActivityGroupItem {
    std::vector<ChatActivity> activities;
};
struct MessageRunItem {
    ChatMessagePtr message;
    /// Of those that one person wrote in a row.
    bool firstOfRun = true;
    bool lastOfRun = true;
};
using ChatTimelineItem = std::variant<TimeSeparatorItem, ActivityGroupItem, MessageRunItem>;

/// Stays the same while messages come in around the row.
QString chatTimelineKey(const ChatTimelineItem& item);

/// What one more message does to the rows: it may change the last one, and adds up to two.
struct ChatTimelineStep {
    std::optional<ChatTimelineItem> changedLast;
    std::vector<ChatTimelineItem> added;
};

/// Goes through the messages of a chat in their order and makes rows of them.
class ChatTimelineWalk {
public:
    /// `last` is the last row so far, null at first.
    ChatTimelineStep next(const ChatTimelineItem* last, const ChatMessagePtr& message);

private:
    bool isSeparatorDue(const ChatMessage& message) const;

    bool isAtStart_ = true;
    std::optional<QDateTime> previousTime_;
};

/// All rows at once. The walk is left where the next message goes on.
std::vector<ChatTimelineItem> buildChatTimeline(const ChatMessages& messages, bool showSystemMessages,
                                                ChatTimelineWalk& walk);

/// "今天 09:05", "昨天 …", "3月7日 …", "2024年1月2日 …".
QString formatChatTimeLabel(const QDateTime& time, const QDate& today);
