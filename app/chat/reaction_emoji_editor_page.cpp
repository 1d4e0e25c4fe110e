/*
 * Edits a copy of the shared emoji list and writes the whole list back after each change. The copy
 * is taken in opened(), so that has to run before any edit. Edits all end in saveReactionEmojis(),
 * which also sets the flag that the view closes with.
 */
#include "app/chat/reaction_emoji_editor_page.h"

#include "app/chat/reaction_settings.h"
#include "app/core/navigator.h"

void ReactionEmojiEditorPage::opened() {
    auto& settings = app<ReactionSettings>();
    settings.restoreWhenEmpty();
    emojis_ = settings.emojis();
    emit changed();
}

Task<> ReactionEmojiEditorPage::askForEmoji() {
    const QVariant answer = co_await app<Navigator>().open(QStringLiteral("ReactionEmojiDialog"));
    // An answer without text becomes an empty string, which add() ignores.
    add(answer.toString());
}

void ReactionEmojiEditorPage::add(const QString& text) {
    const QString emoji = text.trimmed();
    if (emoji.isEmpty() || emojis_.contains(emoji))
        return;
    emojis_.append(emoji);
    saveReactionEmojis();
}

// `place` must be a valid index of the list.
void ReactionEmojiEditorPage::remove(int place) {
    emojis_.removeAt(place);
    saveReactionEmojis();
}

void ReactionEmojiEditorPage::move(int from, int to) {
    emojis_.move(from, to);
    saveReactionEmojis();
}

void ReactionEmojiEditorPage::restoreDefaults() {
    emojis_ = ReactionSettings::defaultEmojis();
    saveReactionEmojis();
}

void ReactionEmojiEditorPage::saveReactionEmojis() {
    app<ReactionSettings>().setEmojis(emojis_);
    isChanged_ = true;
    emit changed();
}
