import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// A word to press in the control row.
T.Button {
    id: root

    property int fontSize: 13

    implicitWidth: label.implicitWidth + 20
    implicitHeight: 34
    hoverEnabled: true
    focusPolicy: Qt.TabFocus
    Accessible.name: text

    background: Rectangle {
        radius: Theme.radiusSmall
        color: "transparent"
        StateLayer {
            control: root
            radius: parent.radius
            color: PlayerColours.content
        }
    }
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
