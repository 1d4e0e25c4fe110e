/*
 * Adds the reaction settings, built on Preferences, to the context and registers two emoji pages
 * with the Navigator, the second as a dialog.
 */
#include "app/chat/chat.h"

#include "app/chat/reaction_settings.h"
#include "app/core/navigator.h"

void addChat(AppContext& context) {
    context.add<ReactionSettings>(context.get<Preferences>());
    const PagesOf pages(context.get<Navigator>(), "Kivora/Chat");
    pages.add("ReactionEmojiEditorPage", "ReactionEmojiEditorPageView");
    pages.add("ReactionEmojiDialog", "ReactionEmojiDialogView", Route::Dialog);
}
