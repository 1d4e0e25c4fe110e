import QtQuick
import Kivora.Ui

/// What somebody wrote, with all its emojis whole: WrittenText { written: message.text }
AppText {
    required property string written

    textFormat: Emojis.hasKeys(written) ? Text.RichText : Text.PlainText
    text: Emojis.shown(written)
    Accessible.name: written
}
