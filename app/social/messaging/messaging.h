#pragma once

class AppContext;

/// Private messages: "ChatListPage", "PrivateChatPage" and "ShareToFriendsSheet".
void addMessaging(AppContext& context);
