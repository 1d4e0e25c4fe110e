import QtQuick
import Kivora.Player
import Kivora.Ui

/// A word to press in the control row.
PlayerButton {
    id: root

    property int fontSize: 13

    implicitWidth: label.implicitWidth + 20
    implicitHeight: 34

    contentItem: Item {
        AppText {
            id: label
            anchors.centerIn: parent
            text: root.text
            color: root.enabled ? PlayerColours.content : PlayerColours.disabledContent
            font.pixelSize: root.fontSize
            font.weight: Font.Medium
        }
    }
}
