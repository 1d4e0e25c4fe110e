/*
 * Sends emojis through the room's channel and lets them float over the picture, the person's own
 * as well as those that come in.
 */
#include "app/chat/room_reactions.h"

#include <QRandomGenerator>

RoomReactions::RoomReactions(ReactionSettings& settings, RoomChannel& channel)
    : channel_(channel) {
    QJSEngine::setObjectOwnership(&floating_, QJSEngine::CppOwnership);
    settings.restoreWhenEmpty();
}

void RoomReactions::sendReaction(const QString& emoji) {
    const Json message{{"type", "reaction"}, {"emoji", emoji}};
    // The own emoji floats only once the channel has taken it.
    if (channel_.send(message))
        spawnFloatingReaction(message);
    else
        emit notSent();
}

void RoomReactions::spawnFloatingReaction(const Json& message) {
    const QString emoji = textAt(message, "emoji");
    if (emoji.isEmpty())
        return;
    const double width = area_.isEmpty() ? 400 : area_.width();
    QRandomGenerator& random = *QRandomGenerator::global();
    // Starts at 65 to 90 percent of the width: 260 to 360 when no area is set and 400 is used.
    floating_.add(emoji, width * (0.65 + 0.25 * random.generateDouble()), 8 + 12 * random.generateDouble(),
                  2000 + int(random.bounded(1000)));
}
