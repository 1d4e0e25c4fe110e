import QtQuick
import Kivora.Chat
import Kivora.Ui

/// When the lines below were said.
Item {
    id: separator

    required property string text
    required property ChatColours colours

    implicitHeight: chip.height + 16

    Rectangle {
        id: chip

        anchors.centerIn: parent
        width: label.implicitWidth + 20
        height: 22
        radius: 11
        color: separator.colours.tint

        AppText {
            id: label

            anchors.centerIn: parent
            text: separator.text
            font.pixelSize: 11
            color: separator.colours.quietText
        }
    }
}
