import QtQuick
import QtQuick.Templates as T
import Kivora.Player
import Kivora.Ui

/// A setting on a panel that is on or off.
T.Switch {
    id: root

    property string note

    width: parent?.width ?? 0
    implicitHeight: 56
    hoverEnabled: true
    focusPolicy: Qt.TabFocus
    opacity: enabled ? 1 : 0.5
    Accessible.name: text
    Accessible.description: note
    KeepsBinding {}

    background: PlayerButtonBack { control: root }
    contentItem: Item {
        Column {
            anchors { left: parent.left; leftMargin: 12; right: parent.right; rightMargin: 64; verticalCenter: parent.verticalCenter }
            spacing: 2
            AppText {
                width: parent.width
                text: root.text
                color: PlayerColours.content
                font.pixelSize: 14
                elide: Text.ElideRight
            }
            AppText {
                width: parent.width
                text: root.note
                color: PlayerColours.quietContent
                font.pixelSize: 12
                elide: Text.ElideRight
            }
        }
    }
    indicator: Rectangle {
        x: root.width - width - 12
        anchors.verticalCenter: parent.verticalCenter
        width: 40
        height: 24
        radius: 12
        color: root.checked ? PlayerColours.accent : Qt.alpha(PlayerColours.content, 0.2)
        Behavior on color { ColorAnimation { duration: Theme.durationShort } }
        Rectangle {
            x: root.checked ? 19 : 3
            y: 3
            width: 18
            height: 18
            radius: 9
            color: root.checked ? PlayerColours.onAccent : PlayerColours.content
            Behavior on x { NumberAnimation { duration: Theme.durationShort } }
        }
    }
}
