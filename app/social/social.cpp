/*
 * Registers the app-wide objects for blocks and unread messages, and the view of the button.
 */
#include "app/social/social.h"

#include "app/social/block_record.h"
#include "app/social/unread_message_counter.h"

void addSocial(AppContext& context) {
    context.add<BlockRecord>(context);
    context.add<UnreadMessageCounter>(context);
    PagesOf(context.get<Navigator>(), "Kivora/Social").add("UnreadMessagesButton", "UnreadMessagesButton");
}
