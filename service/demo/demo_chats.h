#pragma once

#include "service/people/private_chats.h"

/// People that "demo" writes to, beside the neighbours.
QStringList demoFriends();

/// Conversations of "demo": a long one with xiaoyu, and short ones with everybody else. Adds them once.
void addDemoChats(Database& database, SocialGraph& graph, PrivateChats& chats, const QString& origin);
