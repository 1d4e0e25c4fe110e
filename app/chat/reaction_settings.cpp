/*
 * Keeps the reaction emojis and the visibility of their bar in memory, reads both from the
 * preferences once and writes each back when it is set.
 */
#include "app/chat/reaction_settings.h"

ReactionSettings::ReactionSettings(Preferences& preferences)
    : preferences_(preferences)
    , emojis_(preferences.texts("reaction_emojis").value_or(QStringList()))
    , isBarVisible_(preferences.boolean("show_reaction_bar").value_or(true)) {
    restoreWhenEmpty();
}

const QStringList& ReactionSettings::defaultEmojis() {
    static const QStringList emojis{"❤️", "😂", "👍", "🔥", "👏", "😮", "🎉", "😢"};
    return emojis;
}

void ReactionSettings::setEmojis(const QStringList& emojis) {
    emojis_ = emojis;
    preferences_.set("reaction_emojis", Json(emojis));
    emit changed();
}

void ReactionSettings::restoreWhenEmpty() {
    if (!emojis_.isEmpty())
        return;
    // The defaults are not written to the preferences; a stored empty list stays so until
    // setEmojis().
    emojis_ = defaultEmojis();
    emit changed();
}

void ReactionSettings::setBarVisible(bool visible) {
    isBarVisible_ = visible;
    preferences_.set("show_reaction_bar", visible);
    emit changed();
}
