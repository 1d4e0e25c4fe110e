#pragma once

#include "app/chat/chat_message.h"

/// What a system line of a room tells.
enum class ChatActivityKind { join, leave, seek, episode, speed, video, other };

struct ChatActivity {
    ChatActivityKind kind = ChatActivityKind::other;
    QString username;
    /// Position, episode number, speed or video.
    QString detail;
    QString content;
    ChatMessagePtr source;
};

ChatActivity parseChatActivity(const ChatMessagePtr& message);
QString describeChatActivity(const ChatActivity& activity);
/// One line for a whole group: who came and went, and where the film stands now.
QString summarizeChatActivities(const std::vector<ChatActivity>& activities);
/// The name of an icon.
QString chatActivityIcon(const std::vector<ChatActivity>& activities);
