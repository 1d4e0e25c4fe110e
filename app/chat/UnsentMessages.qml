import QtQuick
import Kivora.Chat
import Kivora.Ui

/// One's own words that have not arrived yet, below the chat. They are there only while the connection falters.
Column {
    id: unsent

    required property list<string> texts
    required property ChatColours colours

    spacing: 4
    bottomPadding: texts.length > 0 ? 8 : 0

    Repeater {
        model: unsent.texts

        Rectangle {
            id: bubble

            required property string modelData

            anchors.right: parent?.right
            width: row.width + 24
            // Known from the start, so that the list above moves once.
            height: 34
            radius: 17
            color: unsent.colours.tint
            Accessible.role: Accessible.StaticText
            Accessible.name: modelData

            Row {
                id: row

                anchors.centerIn: parent
                spacing: 8

                Icon {
                    anchors.verticalCenter: parent.verticalCenter
                    name: "schedule"
                    size: 14
                    color: unsent.colours.quietText
                }
                WrittenText {
                    width: Math.min(implicitWidth, unsent.width * 0.78 - 46)
                    written: bubble.modelData
                    color: unsent.colours.quietText
                }
            }
        }
    }
}
