import QtQuick
import Kivora.Ui

/// Draws the emojis that rise over the area. It takes no clicks.
Item {
    id: area

    required property FloatingReactions reactions

    clip: true
    Accessible.ignored: true

    Repeater {
        model: area.reactions

        EmojiPicture {
            required property FloatingReaction reaction
            readonly property real progress: reaction.progress

            x: reaction.startX + Math.sin(2 * Math.PI * progress) * reaction.sway
            y: area.height - height - area.height * progress * 0.85
            scale: progress < 0.1 ? 0.5 + 5 * progress : 1
            opacity: progress < 0.6 ? 1 : Math.max(0, 1 - (progress - 0.6) / 0.4)
            emoji: reaction.emoji
        }
    }
}
