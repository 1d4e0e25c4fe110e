/*
 * Registers shots of the chat list, a private chat, the community rules and the sheet for sharing
 * a room with friends.
 */
#include "platform/preferences/preferences.h"
#include "tests/shots/shots.h"

namespace {

// Marks the rules as shown, so that their dialog does not cover the chat; the dialog has a shot of
// its own.
void knowsRules(AppContext& context) { context.get<Preferences>().set("community_rules_shown", true); }

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {{.name = "chats", .page = "ChatListPage"},
            {.name = "chat",
             .page = "PrivateChatPage",
             .arguments = {{"chatId", 1}, {"otherUserId", 2}, {"otherUsername", "xiaoyu"}},
             .prepare = knowsRules},
            {.name = "chat-rules", .page = "CommunityRulesDialog"},
            {.name = "share-to-friends", .page = "ShareToFriendsSheet", .arguments = {{"room", demoRoom()}}}};
});

} // namespace
