/*
 * Registers the keeper of private chats and the pages with their views. Navigation goes by these
 * names: ChatListPage opens "PrivateChatPage" by the same string.
 */
#include "app/social/messaging/messaging.h"

#include "app/core/navigator.h"
#include "app/social/messaging/private_chat_keeper.h"

void addMessaging(AppContext& context) {
    context.add<PrivateChatKeeper>(context);
    const PagesOf pages(context.get<Navigator>(), "Kivora/Messaging");
    pages.add("ChatListPage", "ChatListPageView");
    pages.add("PrivateChatPage", "PrivateChatPageView");
    pages.add("CommunityRulesDialog", "CommunityRulesDialogView", Route::Dialog);
    pages.add("ShareToFriendsSheet", "ShareToFriendsSheetView");
}
